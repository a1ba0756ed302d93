import { expect, test } from 'vitest'
import { partsOf } from './parts'

test.each([
  ['三号楼', ['三号楼']],
  ['2026-12-29 08:00 至 09:30', ['', '2026-12-29', ' ', '08:00', ' 至 ', '09:30', '']],
  ['共 24057.6 m³，1830×915×15', ['共 ', '24057.6 m³', '，', '1830×915×15', '']],
  ['-3.5℃至12%', ['', '-3.5℃', '至', '12%', '']],
  ['C30 12 pieces', ['C', '30', ' ', '12', ' pieces']],
])('"%s" breaks only between its values', (text, parts) => expect(partsOf(text)).toEqual(parts))
