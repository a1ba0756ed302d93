import { removeAllFiles, removeOldFiles } from '@/platform/files'
import { removeOldUnsent, unsentFiles } from '@/session'
import type { Subsystem } from '@/start'

export default {
  start() {
    removeOldUnsent()
    return removeOldFiles()
  },
  loginEnd: () => removeAllFiles(unsentFiles()),
} satisfies Subsystem
