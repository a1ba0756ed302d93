import { lockOrientation, setBadge } from '@/platform/device'
import { subsystem } from '@/start'
import { perListener } from '@/components/person/PermissionNote/perListener'

export default subsystem({
  start() {
    perListener()
    return lockOrientation('portrait')
  },
  front: () => setBadge(0),
})
