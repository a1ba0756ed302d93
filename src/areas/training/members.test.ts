import { expect, test } from 'vitest'
import type { TrainingPersonnelRow } from '@/utils/api/training'
import { addMembers } from './members'

const person = (name: string, idCardNo: string) => ({ name, idCardNo }) as TrainingPersonnelRow

test('new members come first, nobody twice, and those without an ID number are named', () => {
  const [ann, bob, cid, dan] = [person('安', '1'), person('波', '2'), person('慈', ''), person('丹', '3')]
  expect(addMembers([ann], [bob, ann, cid, dan, bob])).toEqual({ list: [bob, dan, ann], without: [cid] })
})
