// @vitest-environment node
import { expect, test, vi } from 'vitest'

test('a login outlives a restart, but not its end or a change to it', async () => {
  // The signing key is read once, while people.ts loads, so this stub has to stand before the
  // first start. Without a value there, every start would draw a random key and refuse the held
  // token.
  vi.stubEnv('VITE_CLOUD_CODE', 'kept by this machine')
  const start = () => (vi.resetModules(), import('./people.ts'))
  const before = await start()
  const worker = before.personOf(1003)!
  const [held, left] = [before.signIn(worker), before.signIn(worker)]
  before.signOut(left)
  // The third token names another person but keeps its old signature, so the signature no longer
  // fits.
  const ownersOf = ({ ownerOf }: typeof before) =>
    [held, left, held.replace('1003', '1001')].map((token) => ownerOf(token)?.name)
  expect(ownersOf(before)).toEqual([worker.name, undefined, undefined])
  expect(ownersOf(await start())[0]).toBe(worker.name)
  vi.unstubAllEnvs()
})
