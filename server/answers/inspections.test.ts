// @vitest-environment node
import { expect, test } from 'vitest'
import type { InspectionRecord } from '@/utils/api/inspections'
import type { Ask } from '../answers.ts'
import controls from '../controls/inspections.ts'
import { personOf } from '../site/people.ts'
import inspections from './inspections.ts'

const [manager, carpenter] = [personOf(1001)!, personOf(1003)!]

/**
 * Calls the handler directly, without a server. The cast is needed because only some parts of an
 * Ask are filled in.
 */
function call(path: string, me = manager, body: object = {}) {
  const answer = inspections[`POST /app-api/quality/inspection/${path}`]!
  return answer({ me, body, query: {}, params: {} } as unknown as Ask)
}

test('an inspection goes from the one who raised it to the one who rectifies it and back, until it passes', () => {
  call('save', manager, {
    projectId: '2001',
    areaId: '1',
    zrrUserId: '1011',
    zgrUserId: carpenter.id,
    pics: '["/a.jpg"]',
  })
  // Saving returns nothing, so the id is read from the list, which must show the new inspection
  // first.
  const [{ id }] = call('list', manager, { projectId: '2001', page: 1 }) as [InspectionRecord]
  const seenBy = (me = manager) => call('detail', me, { id }) as InspectionRecord
  const rectify = (me = carpenter) => call('save-zg-log', me, { inspectionId: id, description: '已改' })
  // The zglogId is read again for each review, because every rectification gets a new one.
  const review = (status: string) => call('to-examine', manager, { zglogId: seenBy().zglogId, status })

  expect(seenBy(carpenter)).toMatchObject({ zgStatusTxt: '待整改', isZgr: true, pics: ['/a.jpg'] })
  expect(() => rectify(manager)).toThrow('只有整改人可以提交整改')
  rectify()
  expect(seenBy()).toMatchObject({ zgStatusTxt: '待审核', isZzr: true, zgDescription: '已改' })
  review('SHBTG')
  expect(seenBy().zgStatusTxt).toBe('未通过')

  // The control has to bring the rejected inspection back to DZG, or the next rectification would
  // be refused.
  controls[0]!.act({ row: id })
  rectify()
  review('SHTG')
  expect(seenBy().zgStatusTxt).toBe('已通过')
  // Once passed, the inspection no longer awaits a review, so a second verdict throws.
  expect(() => review('SHBTG')).toThrow('该巡检已审核')
})
