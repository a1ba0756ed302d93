// @vitest-environment node
import { expect, test } from 'vitest'
import { freshSite } from '../testSite.ts'

/**
 * One site serves all cases in this file; they only read from it, so their order doesn't matter.
 */
const { call } = await freshSite()

/**
 * Returns the counts in the order of the answer, so one comparison checks both which records were
 * found and how they were sorted.
 */
async function counts(body: object): Promise<number[]> {
  const { data } = await call(1001, '/erp-api/visualdev/OnlineDev/stock/List', body)
  return data.list.map(({ count }: { count: number }) => count)
}

test.each([
  ['up to a number', { queryJson: '{"count":["","20"]}', sidx: 'count' }, [8, 12]],
  ['between two numbers', { queryJson: '{"count":[10,64]}', sidx: '-count' }, [64, 46.5, 12]],
  ['by one column and then by another', { queryJson: '{"kind":"331"}', sidx: 'name,-count' }, [46.5, 12]],
])('records are found and sorted by the size of their numbers: %s', async (_case, body, expected) => {
  expect(await counts(body)).toEqual(expected)
})
