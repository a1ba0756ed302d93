import { countUnsent } from '@/session'
import { subsystem } from '@/start'

/** Mostly nothing waits, and the start needs none of that code. */
const tell = async () => countUnsent() && (await import('@/composables/autoSave')).offerUnsaved()

export default subsystem({ start: tell, login: tell })
