import { subsystem } from '@/start'

const tell = async () => (await import('@/composables/autoSave')).offerUnsaved()

export default subsystem({ start: tell, login: tell })
