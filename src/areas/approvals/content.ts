import { recordWords } from '@/areas/forms/record'
import { unsigned } from '@/functions/values'
import { GetField, QueryExamineInfo, type ExamineInfo, type WkFormField } from '@/utils/api/officeApprovals'

/** What an approval of the office says, whoever has decided about it by now. */
export const officeContent = (info: ExamineInfo, fields: readonly WkFormField[]) => {
  const { examineStatus: _, examineRecordId: __, createTime: ___, ...shown } = info
  return { ...shown, fields: fields.map(({ name, value }) => [name, value]) }
}
export async function officeFields(id: string, examineId: string): Promise<WkFormField[]> {
  return (await GetField({ id, isDetail: 1, examineId, label: 10, type: 1 })).data ?? []
}

/** Reads anew what somebody is about to decide about: the record of a form, or else an approval of the office. */
export async function contentNow(typeId: string, mainId?: string): Promise<object> {
  if (mainId) return recordWords(typeId, mainId)
  const { data: info } = await QueryExamineInfo({ examineId: typeId })
  return officeContent(info, await officeFields(info.categoryId, typeId))
}

/** A few letters that stand for a content: after a change they are others. */
export function markOf(content: object): string {
  let [one, other] = [5381, 52711]
  for (const letter of JSON.stringify(unsigned(content))) {
    const code = letter.codePointAt(0)!
    one = (Math.imul(one, 33) ^ code) >>> 0
    other = (Math.imul(other, 31) + code) >>> 0
  }
  return one.toString(36) + other.toString(36)
}
