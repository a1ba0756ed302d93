import { expect, test } from 'vitest'
import type { DialogMessage } from '@/store/modules/plan'
import { stretchOf, type PageQuery } from '@/store/modules/plan/messages/stretches'
import { cutBehind, neededPage, start, stretchHere, withPage, type Standing } from './standing'

type Step = (standing: Standing) => Standing

const stand =
  (from: number, to = from): Step =>
  (standing) => ({ ...standing, from, to })
const lineReturns: Step = (standing) => cutBehind(standing, 100)

/** A server with 100 messages gives ten at a time. */
const come =
  (query: PageQuery, lacks: readonly number[] = []): Step =>
  (standing) => {
    const { prevId, nextId, positionId } = query
    const first = prevId ? prevId - 9 : (nextId ?? (positionId ? positionId - 5 : 91))
    const all = Array.from({ length: 100 }, (_, at) => at + 1).filter((id) => !lacks.includes(id))
    const list = all.flatMap((id, at) =>
      id < first || id > first + 9
        ? []
        : [{ id, prevId: all[at - 1] ?? 0, nextId: all[at + 1] ?? 0 } as DialogMessage],
    )
    return withPage(standing, stretchOf(query, list))
  }

const opened = [come({})]
const led = [...opened, come({ positionId: 30 }), stand(30)]
const readingDown = [35, 45, 55, 65, 75, 85].map((nextId) => come({ nextId }))

test.each<[string, Step[], { sees: [number, number]; up?: PageQuery; down?: PageQuery }]>([
  ['the newest page', opened, { sees: [90, Infinity], up: { prevId: 90 } }],
  ['an old message and its neighbours', led, { sees: [24, 35], up: { prevId: 24 }, down: { nextId: 35 } }],
  ['all from there to the end', [...led, ...readingDown], { sees: [24, Infinity], up: { prevId: 24 } }],
  [
    'what follows on a message that was withdrawn meanwhile',
    [...led, come({ nextId: 35 }, [35, 36])],
    { sees: [24, 45], up: { prevId: 24 }, down: { nextId: 45 } },
  ],
  [
    'the newest again, from an old message',
    [...led, stand(95)],
    { sees: [90, Infinity], up: { prevId: 90 } },
  ],
  [
    'what came since the line was dead, at the end, until the newest page comes',
    [...opened, lineReturns],
    { sees: [90, Infinity], up: {}, down: {} },
  ],
  [
    'nothing behind what was there before the line was dead, further up',
    [...opened, stand(95), lineReturns],
    { sees: [90, 101], up: { prevId: 90 }, down: { nextId: 101 } },
  ],
  [
    'also what came since, when they had it in sight, until what lies between has come',
    [...opened, lineReturns, stand(99, 150)],
    { sees: [90, Infinity], up: { nextId: 101 }, down: { nextId: 101 } },
  ],
  [
    'what the phone had, for whoever has gone up before the first page comes',
    [stand(50), ...opened],
    { sees: [0, Infinity], up: { positionId: 50 }, down: { positionId: 50 } },
  ],
])('a reader sees %s', (_what, steps, { sees, up, down }) => {
  const standing = steps.reduce((standing, step) => step(standing), start)
  expect(Object.values(stretchHere(standing))).toEqual(sees)
  expect(neededPage(standing, { first: 0, last: 5 }, 10)).toEqual(up)
  expect(neededPage(standing, { first: 4, last: 9 }, 10)).toEqual(down)
})
