import { push } from '@/platform/pages'
import type { ExamineListItem } from '@/utils/api/approvals'

/** Those of the office have a form of their own; all others belong to the record of a form. */
export function openApproval({ oaExamineId, type, examineId, recordId, formId, mainId }: ExamineListItem) {
  if (oaExamineId || type === 0)
    return push('/pages_examine/detail', { id: oaExamineId || examineId, examineId })
  return push('/pages_examine/erpDetail', { id: recordId, formId, mainId })
}
