import { removeAllFiles, removeOldFiles } from '@/platform/files'
import { removeOldUnsent, unsentFiles } from '@/session'
import { subsystem } from '@/start'

export default subsystem({
  start() {
    removeOldUnsent()
    return removeOldFiles()
  },
  loginEnd: () => removeAllFiles(unsentFiles()),
})
