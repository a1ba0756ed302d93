/*
 * Checks which file addresses `officeFile` extends with the login, and that it picks `?` or `&` by
 * what the address already holds.
 */
import { expect, test, vi } from 'vitest'
import { officeFile } from './officeFiles'

/**
 * Hoisted because `vi.mock` runs before the imports; the space in the token shows that it gets
 * encoded.
 */
const login = vi.hoisted(() => ({ token: 'a b' }))
vi.mock('@/session', async (real) => ({ ...(await real<object>()), token: () => login.token }))

test('only a file at our own server is asked for with the login', () => {
  expect(officeFile('/oa-api/file/1')).toBe(`${location.origin}/oa-api/file/1?c=a%20b`)
  expect(officeFile('/oa-api/file/1?v=2')).toBe(`${location.origin}/oa-api/file/1?v=2&c=a%20b`)
  for (const address of ['https://plan.example/face.png', 'data:image/png;base64,AA']) {
    expect(officeFile(address)).toBe(address)
  }
  // A path that makes another server of the address.
  expect(officeFile('@elsewhere.example/1')).not.toContain('c=')
  login.token = ''
  expect(officeFile('/oa-api/file/1')).toBe(`${location.origin}/oa-api/file/1`)
})
