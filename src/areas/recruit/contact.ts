import { shallowRef } from 'vue'
import { whenVerified } from '@/components/frame/NoticeCard/verified'
import { useSubmit } from '@/composables/submit'
import { dial } from '@/platform/device'
import { toast } from '@/platform/feedback'
import {
  CollectJob,
  CollectJobNO,
  jobIphone,
  PositionFav,
  PositionFavDelete,
  privacyNumber,
} from '@/utils/api/recruit'
import { stillHere } from '@/utils/app'

/** What can be done with a job and with the profile of somebody who looks for one. */
const kinds = {
  job: { number: jobIphone, save: CollectJob, remove: CollectJobNO },
  position: { number: privacyNumber, save: PositionFav, remove: PositionFavDelete },
}
export type Kind = keyof typeof kinds

/** Calls whoever stands behind a post, through a number that is nobody's own. */
export const useCall = (kind: Kind) =>
  useSubmit(
    (id: string) =>
      whenVerified(async () => {
        const here = stillHere()
        const { msg } = await kinds[kind].number(id)
        // Whoever has gone on meanwhile doesn't expect a call any more.
        if (msg && here()) dial(msg)
      }),
    { harmless: true },
  )

/** Saves a post for later, or no longer. */
export function useFavourite(kind: Kind) {
  const saved = shallowRef(false)
  const { save, remove } = kinds[kind]
  const turn = useSubmit(
    async (id: string) => {
      if (saved.value) {
        await remove(id)
        saved.value = false
        return toast('取消收藏成功')
      }
      await whenVerified(async () => {
        saved.value = !!(await save(id)).data
        if (saved.value) toast('收藏成功')
      })
    },
    { harmless: true },
  )
  return { saved, turn }
}
