import { storeToRefs } from 'pinia'
import { readonly } from 'vue'
import { usePlanStore } from '@/store/modules/plan'

/** Nothing uses this yet. What the messaging pages read of the plan store: the window, who is signed in, and their projects. */
export function mixin() {
  const plan = usePlanStore()
  const { userId, userToken, appDefaultProject, appUserProject } = storeToRefs(plan)
  const { windowWidth, windowHeight, windowActive, windowScrollY } = plan
  const { windowTouch, windowLandscape, windowPortrait } = plan
  return {
    userId: readonly(userId),
    userToken: readonly(userToken),
    appDefaultProject: readonly(appDefaultProject),
    appUserProject: readonly(appUserProject),
    windowWidth,
    windowHeight,
    windowActive,
    windowScrollY,
    windowTouch,
    windowLandscape,
    windowPortrait,
  }
}
