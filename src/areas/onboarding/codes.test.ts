import { expect, test, vi } from 'vitest'
import { readInvitation } from '@/services/invitation'
import { CompanyCreateQrcode, createQrcode, createQuickMark } from '@/utils/api/joinCodes'
import { codes } from './codes'

vi.mock('@/utils/api/joinCodes')

test.each([
  ['quickMark', createQuickMark, 'ProjectQuickMark:7'],
  ['project', createQrcode, 'k7'],
  ['company', CompanyCreateQrcode, 'k7'],
] as const)('whoever scans a code of the kind %s is led to what it invites to', async (kind, create, key) => {
  vi.mocked(create as typeof createQuickMark).mockResolvedValue({
    code: 200,
    msg: '',
    data: { expie: 30, key },
  })
  const { text } = await codes[kind]({ projectId: '2001' })
  expect(readInvitation(text)).toMatchObject({ kind, key })
})

test('a quick mark holds its time only when the server gave one', async () => {
  const mark = async (data: { key: string; expie?: unknown }) => {
    vi.mocked(createQuickMark).mockResolvedValue({ code: 200, msg: '', data })
    return (await codes.quickMark({})).text
  }
  expect(await mark({ key: 'a', expie: 30 })).toBe('{"expie":30,"key":"a"}')
  expect(await mark({ key: 'a' })).toBe('{"key":"a"}')
})
