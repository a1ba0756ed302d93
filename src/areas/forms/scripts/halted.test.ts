import { expect, test } from 'vitest'
import { rememberLogin } from '@/session/person'
import { watchScripts } from './halted'

test('scripts that never came back rest at the next start, until the office has changed them', () => {
  rememberLogin('a')
  const halted = (...scripts: string[]) => watchScripts(scripts).halted.value
  const { begin, end } = watchScripts(['one', 'two'])
  begin()
  expect([halted('one', 'two'), halted('one', 'three')]).toEqual([true, false])
  end()
  expect(halted('one', 'two')).toBe(false)
})
