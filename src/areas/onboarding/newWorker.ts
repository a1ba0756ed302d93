import { reactive } from 'vue'
import { useDraft } from '@/composables/draft'
import { readJson, usePage, type Query } from '@/platform/pages'
import { runStorage } from '@/platform/storage'
import { newPlacement } from './placement'
import type { WorkerCard, WorkerDraft } from './worker'

/** Whom an administrator adds: what their card says, where they come to, and what is filled in for them. */
export function useNewWorker() {
  const { dataItem, projectId = '', ...place } = usePage().query
  const worksAt: Query & { projectId: string } = { ...place, projectId }
  const begin = newPlacement({ projectCompanyId: place.projectCompanyId })
  return {
    card: readJson<WorkerCard>(dataItem),
    place: worksAt,
    // About somebody else, so the phone keeps it for this run only; nothing of the card is in it.
    form: useDraft(reactive<WorkerDraft>({ ...begin, phoneNo: '', avater: '' }), runStorage),
  }
}
