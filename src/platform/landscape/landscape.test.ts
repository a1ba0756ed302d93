import { expect, test } from 'vitest'
import { back, push, relaunch } from '../pages'
import { topPage, useTable } from '../pages/stack'
import { layDown } from '.'

test('the phone lies on its side only while a page that wants it is on top', () => {
  useTable(['chart', 'form'].map((path) => ({ path, meta: {} })))
  const lies = () => document.documentElement.classList.contains('landscape')
  relaunch('/chart')
  const standUp = layDown(topPage()!)
  expect(lies()).toBe(true)
  push('/form')
  expect(lies()).toBe(false)
  back()
  expect(lies()).toBe(true)
  standUp()
  expect(lies()).toBe(false)
})
