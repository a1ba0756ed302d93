import { reactive } from 'vue'
import { useDraft } from '@/composables/draft'
import { readJson, usePage } from '@/platform/pages'
import { runStorage } from '@/platform/storage'
import { newPlacement } from './placement'
import type { WorkerCard, WorkerDraft } from './worker'

/** Whom an administrator adds: what their card says, where they come to, and what is filled in for them. */
export function useNewWorker() {
  const { dataItem, ...place } = usePage().query
  const begin = newPlacement({ projectCompanyId: place.projectCompanyId })
  return {
    card: readJson<WorkerCard>(dataItem),
    place,
    // About somebody else, so the phone keeps it for this run only; nothing of the card is in it.
    form: useDraft(reactive<WorkerDraft>({ ...begin, phoneNo: '', avater: '' }), { store: runStorage }),
  }
}
