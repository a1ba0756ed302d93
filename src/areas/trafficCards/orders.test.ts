import { expect, test } from 'vitest'
import { traceOf } from './orders'

const entry = { context: '已签收', time: '2026-12-30 10:00' }

test.each([
  ['the entries as they come', JSON.stringify({ returnCode: 200, data: [entry] }), [entry]],
  [
    'the word of a carrier that has none',
    '{"returnCode":500,"message":"暂无轨迹"}',
    [{ context: '暂无轨迹' }],
  ],
  ['nothing before the shipment', null, []],
  ['nothing when it is unreadable', '{"data":', []],
])('the trace of a parcel: %s', (_case, logisticsInfo, trace) => {
  expect(traceOf({ logisticsInfo })).toEqual(trace)
})
