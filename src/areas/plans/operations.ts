import type { UserOptions } from '@/components/person/UserSelect/choice'
import { chooseUsers } from '@/components/person/UserSelect/open'
import { messageError, messageSuccess, modalConfirm, toldOf, type ModalConfig } from '@/functions/modals'
import { whileLoading } from '@/platform/feedback'
import { openOverlay } from '@/platform/overlay'
import { usePlanStore } from '@/store/modules/plan'
import LogPanel from './LogPanel.vue'
import RightsPanel from './RightsPanel.vue'
import SettingsPanel from './SettingsPanel.vue'

/* What people do with a plan, from its board and from the list of its tasks. */

interface Words {
  /** The button that saves, and what is said after that. */
  text?: string
  done?: string
}

export const openSettings = (planId: number, words?: Words) =>
  void openOverlay(SettingsPanel, { planId, ...words })
export const openRights = (planId: number, words?: Words & { tasksOnly?: boolean }) =>
  void openOverlay(RightsPanel, { planId, ...words })
export const openLog = (planId: number) => void openOverlay(LogPanel, { planId })

/** Asks for the members of a plan, beginning with those whom the server has now. Its owners stay. */
export async function chooseMembers(planId: number, options: UserOptions, done: string): Promise<void> {
  const plan = usePlanStore()
  try {
    const ask = async () => (await plan.getPlanOne(planId)).data.planUser ?? []
    const idsOf = (members: Awaited<ReturnType<typeof ask>>) => members.map(({ userId }) => userId)
    const members = await whileLoading(ask())
    const owners = idsOf(members.filter(({ owner }) => owner))
    await chooseUsers(
      { multipleMax: 100, uncancelable: owners, latest: async () => idsOf(await ask()), ...options },
      idsOf(members),
      async (userId) => {
        await plan.addpeople({ planId, userId })
        messageSuccess(done)
      },
    )
  } catch (failure) {
    messageError(toldOf(failure))
  }
}

/** Asks, and deletes a plan (`removePlan`) or leaves it (`exitPlan`); answers whether that was done. */
export const partWith = (
  planId: number,
  how: 'removePlan' | 'exitPlan',
  question: ModalConfig,
  done?: string,
): Promise<boolean> =>
  modalConfirm({
    ...question,
    async onOk() {
      const { msg } = await usePlanStore()[how](planId)
      return done ?? msg
    },
  })
