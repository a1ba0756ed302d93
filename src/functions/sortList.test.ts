import { expect, test } from 'vitest'
import { initialOf } from './initials'
import { sortList } from './sortList'

test('people stand below the initial of their name, digits at the end', () => {
  const names = ['3号楼', ' 周建国 ', '林晓', '', '单雄', 'alice', '李雷', '曾敏']
  const list: { name?: string }[] = names.map((name) => ({ name }))
  const groups = sortList({ list, key: 'name' })
  expect(groups.map(({ letter, data }) => [letter, ...data.map(({ name }) => name)])).toEqual([
    ['A', 'alice'],
    ['L', '林晓', '李雷'],
    ['S', '单雄'],
    ['Z', '周建国', '曾敏'],
    ['#', '3号楼'],
  ])
})

test.each([
  ['common characters', '安边陈丁鄂方高何蒋孔林马倪欧潘钱任沈唐王徐杨赵', 'ABCDEFGHJKLMNOPQRSTWXYZ'],
  ['surnames that are read otherwise', '单解仇区查翟乐繁曾盖', 'SXQOZZYPZG'],
  ['surnames that are less common characters', '闫佟臧覃邬岑栾芮', 'YTZQWCLR'],
  ['other characters', '昊鑫璐', 'HXL'],
])('the initials of %s', (_what, characters, letters) => {
  expect([...characters].map((one) => initialOf(`${one}建国`)).join('')).toBe(letters)
})

test.each([
  ['长孙无忌', 'Z'],
  ['长安', 'C'],
  ['alice', 'A'],
  ['3号楼', undefined],
  ['', undefined],
])('the initial of %s is %s', (name, letter) => expect(initialOf(name)).toBe(letter))
