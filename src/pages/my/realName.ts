import { computed, shallowRef, watch } from 'vue'
import { takeTurns } from '@/composables/latest'
import { onShow } from '@/platform/pages'
import { $checkLogin, completeLogin, token, userinfo } from '@/session'
import { realNameState } from '@/utils/api/account'

/** Whether the user has proved who they are, asked anew whenever the page shows. */
export function useRealName() {
  /** The `code` of the latest answer; none until it comes, or when it doesn't. */
  const res = shallowRef<number>()
  const begin = takeTurns()

  onShow(async () => {
    if (!$checkLogin()) return
    void completeLogin()
    const counts = begin()
    const code = await realNameState().then(
      (reply) => reply.code,
      () => undefined,
    )
    if (counts()) res.value = code
  })
  watch(token, () => {
    begin()
    res.value = undefined
  })

  return {
    verified: computed(() =>
      res.value === undefined ? userinfo.value?.realNameState === 'Y' : res.value === 200,
    ),
    /** The server said that they haven't. */
    unverified: computed(() => res.value === 999),
  }
}
