import { beforeEach, expect, test, vi } from 'vitest'
import { http, upload } from '@/platform/network'
import { readBack, readFront } from './idCard'

vi.mock('@/platform/network', () => ({ http: vi.fn(), upload: vi.fn() }))

const photo = new Blob(['photo'])
const reads = (body: unknown) => vi.mocked(upload).mockResolvedValue({ status: 200, body })

beforeEach(() => void vi.mocked(http).mockResolvedValue({ status: 200, body: { token: 'once' } }))

const front = { name: '孙启航', idNumber: '9901', nationality: '汉', address: '松枝镇', gender: '男' }

test.each([
  ['男', 1],
  ['女', 2],
  ['undefined', 0],
])('the front says who holds the card, gender %s', async (text, gender) => {
  reads({ front: { ...front, gender: text } })
  expect(await readFront(photo)).toEqual({ ...front, gender })
  expect(upload).toHaveBeenLastCalledWith(
    expect.objectContaining({ file: photo, fields: { ocrType: 0, token: 'once' } }),
  )
})

test('a side that the photo does not show is none', async () => {
  reads({ front: { name: 'undefined' } })
  expect(await readFront(photo)).toBeUndefined()
  reads({ back: { issueBY: 'undefined' } })
  expect(await readBack(photo)).toBeUndefined()
})

test('a service that refuses to read says why', async () => {
  reads({ code: 403, msg: '应用代码无效' })
  await expect(readBack(photo)).rejects.toBe('应用代码无效')
})
