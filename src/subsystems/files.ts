import { removeAllFiles, removeOldFiles } from '@/platform/files'
import { filesAside, removeOldDrafts } from '@/session'
import { subsystem } from '@/start'

export default subsystem({
  start() {
    removeOldDrafts()
    return removeOldFiles()
  },
  loginEnd: () => removeAllFiles(filesAside()),
})
