import { expect, test } from 'vitest'
import { refusalOf } from '@/components/form/FileBox/checks'
import type { FormField } from '@/utils/api/formConf'
import { acceptOf, largestOf } from './limits'

const field = (settings: Partial<FormField>): FormField => ({
  __config__: { qvKey: 'uploadFile' },
  ...settings,
})
const takes = (accept: string, name: string, type = '') =>
  !refusalOf({ name, type, size: 1 }, { accept: acceptOf(field({ accept })) })

test.each([
  ['image/*,pdf', '图纸.PDF', '', true],
  ['image/*,pdf', '现场.webp', 'image/webp', true],
  ['video/*', '巡检.rmvb', '', true],
  ['image/*,pdf', '清单.xlsx', '', false],
  ['', '清单.xlsx', '', true],
])('a field for %j is asked to take %s (%j): %s', (accept, name, type, taken) =>
  expect(takes(accept, name, type)).toBe(taken),
)

test.each([
  [{ fileSize: 2, sizeUnit: 'KB' }, 2048],
  [{ fileSize: 2 }, 2 * 1024 ** 2],
  [{}, 5 * 1024 ** 2],
  [{ fileSize: 0 }, Infinity],
])('%o allows %d bytes', (settings, bytes) => expect(largestOf(field(settings), 5)).toBe(bytes))
