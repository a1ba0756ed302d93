/*
 * Feeds the licence reader a kept photo and a mocked `http`, then checks both the form that is
 * sent and the outcome, once for a reply with items and once for one without.
 */
import { expect, test, vi } from 'vitest'
import { keepFile } from '@/platform/files'
import { http } from '@/platform/network'
import { readLicence } from './licence'

vi.mock('@/platform/network', () => ({ http: vi.fn() }))

test('a licence is read from its photo, or the failure is said', async () => {
  const photo = await keepFile(new Blob(['photo'], { type: 'image/jpeg' }))
  // Only places 0, 5 and 7 hold a text, as the reader takes code, name and address from there.
  const items = ['code', '', '', '', '', 'name', '', 'address'].map((content) => ({ content }))
  vi.mocked(http).mockResolvedValueOnce({ status: 200, body: { cardsinfo: [{ items }] } })
  expect(await readLicence(photo)).toEqual({ name: 'name', code: 'code', address: 'address' })
  expect(vi.mocked(http).mock.lastCall?.[0].data).toEqual({ img: btoa('photo') })

  vi.mocked(http).mockResolvedValueOnce({ status: 500, body: '' })
  await expect(readLicence(photo)).rejects.toBe('营业执照识别失败，请重试')
})
