import { subsystem } from '@/start'
import { perListener } from '@/utils/perListener'

export default subsystem({ start: perListener })
