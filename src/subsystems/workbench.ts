import { subsystem } from '@/start'
import { usePlanStore } from '@/store/modules/plan'
import { useProjectStore } from '@/store/modules/project'

export default subsystem({
  loginEnd: () => useProjectStore().forget(),
  async projectSwitch() {
    const plan = usePlanStore()
    await plan.handleClearCache()
    // Nobody waits for the person's record in the new project.
    plan.getUserInfo().catch((reason: unknown) => console.warn('No plan user after the switch:', reason))
  },
})
