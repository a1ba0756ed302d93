import { afterEach, expect, test, vi } from 'vitest'
import * as feedback from '../feedback'
import { offerToApps } from './offer'

afterEach(() => vi.unstubAllGlobals())

const refuse = (name: string) => () => Promise.reject(new DOMException('', name))
const take = () => Promise.resolve()

test.each([
  ['an app takes it', [take], true],
  ['somebody closes the list', [refuse('AbortError')], false],
  ['the tap was too long ago', [refuse('NotAllowedError'), take], true],
  [
    'the tap was too long ago, and the list is closed',
    [refuse('NotAllowedError'), refuse('AbortError')],
    false,
  ],
])('the list of apps: %s', async (_case, answers, taken) => {
  vi.stubGlobal('navigator', { share: () => answers.shift()!() })
  vi.spyOn(feedback, 'modal').mockImplementation(async ({ confirm }) => {
    await confirm?.('')
    return { confirmed: true }
  })
  expect(await offerToApps({})).toBe(taken)
  expect(answers).toEqual([])
})
