import { removeAllFiles, removeOldFiles } from '@/platform/files'
import { subsystem } from '@/start'

export default subsystem({ start: () => removeOldFiles(), loginEnd: removeAllFiles })
