import { $checkLogin } from '@/session'
import { subsystem } from '@/start'
import { usePlanStore } from '@/store/modules/plan'

/** A phone cuts the connections of an app that was away for longer, and may not say so. */
const longAway = 30_000
let leftAt = 0

export default subsystem({
  async start() {
    await usePlanStore().init()
    if ($checkLogin()) await usePlanStore().websocketConnection()
  },
  background: () => void (leftAt = Date.now()),
  front() {
    if (!leftAt || !$checkLogin()) return
    const plan = usePlanStore()
    return Date.now() - leftAt > longAway ? plan.websocketConnection() : plan.reconnect()
  },
  login: () => usePlanStore().websocketConnection(),
  loginEnd: () => usePlanStore().leavePerson(),
  async projectSwitch() {
    const plan = usePlanStore()
    await plan.handleClearCache()
    // Nobody waits for the person's record in the new project.
    plan.getUserInfo().catch((reason: unknown) => console.warn('No plan user after the switch:', reason))
  },
})
