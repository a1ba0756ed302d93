import { $checkLogin } from '@/session'
import type { Subsystem } from '@/start'
import { tellOfMonitoring } from '@/services/assistant'
import { assistantNews, usePlanStore } from '@/store/modules/plan'

export default {
  async start() {
    assistantNews.on((news) => {
      tellOfMonitoring(news).catch((failure) => console.warn('No word of the monitoring:', failure))
    })
    await usePlanStore().init()
    if ($checkLogin()) await usePlanStore().websocketConnection()
  },
  login: () => usePlanStore().websocketConnection(),
  loginEnd: () => usePlanStore().leavePerson(),
  async projectSwitch() {
    const plan = usePlanStore()
    await plan.handleClearCache()
    // It learns the person's place in the new project first, and tries until the server answers.
    void plan.websocketConnection()
  },
} satisfies Subsystem
