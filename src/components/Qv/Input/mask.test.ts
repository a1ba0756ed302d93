import { expect, test } from 'vitest'
import type { MaskConfig } from '@/utils/api/formConf'
import { mask } from './mask'

test.each<[text: string, config: MaskConfig, shown: string]>([
  ['abc', {}, '***'],
  ['ABC', { maskType: 2 }, 'A*C'],
  ['AB', { maskType: 2 }, 'A*'],
  ['A', { maskType: 2 }, 'A'],
  ['13800001234', { maskType: 3 }, '138****1234'],
  ['1380000', { maskType: 3 }, '1380000'],
  ['abcdef@site.cn', { maskType: 4 }, 'abc***@site.cn'],
  ['ab@site.cn', { maskType: 4 }, 'ab@site.cn'],
  ['110101199001011234', { maskType: 5 }, '110101****234'],
  ['192.168.1.1', { maskType: 6 }, '192.***.***.***'],
  ['京A12345', { maskType: 7 }, '京****45'],
  ['6222020000001234567', { maskType: 8 }, '622202*********4567'],
  ['abc', { maskType: 9 }, 'abc'],
  ['ABCDEFGHIJ', { maskType: 0, prefixType: 2, prefixLimit: 3, suffixType: 2, suffixLimit: 2 }, 'ABC*****IJ'],
  [
    'AB-CDEF#GH',
    { maskType: 0, prefixType: 4, prefixSpecifyChar: '-', suffixType: 3, suffixSpecifyChar: '#' },
    'AB-*****GH',
  ],
  ['A12-34-56', { maskType: 0, prefixType: 2, prefixLimit: 1, ignoreChar: '-' }, 'A**-**-**'],
  [
    'A12-34-56',
    {
      maskType: 0,
      prefixType: 2,
      prefixLimit: 1,
      ignoreChar: '-',
      useUnrealMask: true,
      unrealMaskLength: 3,
    },
    'A***-***-***',
  ],
])('%s is shown with %o as %s', (text, config, shown) => expect(mask(text, config)).toBe(shown))
