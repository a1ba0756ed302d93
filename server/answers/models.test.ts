// @vitest-environment node
import type { FastifyInstance } from 'fastify'
import { beforeAll, expect, test } from 'vitest'
import { sampleSite } from '../site.ts'
import { personOf, signIn } from '../site/people.ts'

let site: FastifyInstance
beforeAll(async () => void (site = await sampleSite()))

async function counts(body: object): Promise<number[]> {
  const reply = await site.inject({
    method: 'POST',
    url: '/erp-api/visualdev/OnlineDev/stock/List',
    headers: { token: signIn(personOf('1001')!) },
    payload: body,
  })
  return reply.json().data.list.map(({ count }: { count: number }) => count)
}

test.each([
  ['up to a number', { queryJson: '{"count":["","20"]}', sidx: 'count' }, [8, 12]],
  ['between two numbers', { queryJson: '{"count":[10,64]}', sidx: '-count' }, [64, 46.5, 12]],
  ['by one column and then by another', { queryJson: '{"kind":"331"}', sidx: 'name,-count' }, [46.5, 12]],
])('records are found and sorted by the size of their numbers: %s', async (_case, body, expected) => {
  expect(await counts(body)).toEqual(expected)
})
