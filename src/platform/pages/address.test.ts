import { expect, test } from 'vitest'
import { runStorage } from '../storage'
import { expectTap, startAddress } from './address'
import { stack, useTable } from './stack'

const traces = [
  ['home/index', ''],
  ['list/all', 'kind=2'],
  ['list/Detail', 'id=7'],
]

test.each([
  ['a reload that lost its mark in a dead spot brings all pages back', '#/list/Detail', traces],
  ['an address with a query opens what it says', '#/list/Detail?id=8', [traces[0], ['list/Detail', 'id=8']]],
  ['a link to an inner page opens the first one', '#/list/Decide?id=8', [traces[0]]],
  ['a notice may lead there', '#/list/Decide?id=9', [traces[0], ['list/Decide', 'id=9']]],
  ['another address opens its own page', '#/list/all', [traces[0], ['list/all', '']]],
])('%s', (_about, hash, opened) => {
  useTable([
    { path: 'home/index', meta: { isEntry: true, isTabBar: true } },
    { path: 'list/all', meta: {} },
    { path: 'list/Detail', meta: {} },
    { path: 'list/Decide', meta: { isInner: true } },
  ])
  runStorage.set('pages', traces)
  expectTap('/list/Decide?id=9')
  history.replaceState(null, '', hash)
  startAddress()
  expect(stack.value.map(({ route, queryText }) => [route, queryText])).toEqual(opened)
})
