import type { TrainingPersonnelRow } from '@/utils/api/training'

/** Puts new people in front of those who are there. Nobody comes twice, and nobody without an ID number at all. */
export function addMembers(list: readonly TrainingPersonnelRow[], more: readonly TrainingPersonnelRow[]) {
  const known = new Set(list.map(({ idCardNo }) => idCardNo))
  const added = more.filter(({ idCardNo }) => idCardNo && !known.has(idCardNo) && known.add(idCardNo))
  return { list: [...added, ...list], without: more.filter(({ idCardNo }) => !idCardNo) }
}
