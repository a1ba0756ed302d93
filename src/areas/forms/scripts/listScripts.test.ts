import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { listScripts } from './listScripts'

test('what the script of a button changes in its row belongs there, and what it changes in all rows to the list', async () => {
  const [write, writeRow] = [vi.fn(), vi.fn()]
  const funcs = { afterOnload: "({ data }) => data.forEach((row) => { row.text = row.count + '台' })" }
  const conf = { funcs, columnList: [], btnsList: [], columnBtnsList: [], customBtnsList: [] }
  const list = listScripts(conf, { page: inPage().page, refresh: () => {}, write, writeRow })
  await list.afterOnload(() => [{ count: 1 }])
  expect(write).toHaveBeenCalledWith([{ count: 1, text: '1台' }])
  await list.run('({ data, index }) => { data.count += index }', { count: 5 }, 3)
  expect(writeRow).toHaveBeenCalledWith(3, { count: 8 })
})
