import PermissionNote from './index.vue'
import { isIos, permissionAnswered, permissionAsked } from '@/platform/device'
import { openOverlay } from '@/platform/overlay'

const place = {
  title: '位置信息权限说明',
  text: '便于您使用该功能获取当前位置，优化服务体验，例如地图导航等。',
}

/** Why the app needs a permission. Of several that are asked for together, the first in this table speaks. */
export const permissionMap = new Map([
  [
    'android.permission.WRITE_EXTERNAL_STORAGE',
    {
      title: '相机/相册权限说明',
      text: '便于您使用该功能上传您的照片/图片或于身份证照片的拍摄或图片上传，便于实名认证！',
    },
  ],
  [
    'android.permission.CAMERA',
    {
      title: '相机权限说明',
      text: '便于您使用该功能上传图片，扫描二维码或用于身份证照片的拍摄或图片上传，便于实名认证！',
    },
  ],
  ['android.permission.ACCESS_FINE_LOCATION', place],
  ['android.permission.ACCESS_COARSE_LOCATION', place],
  [
    'android.permission.RECORD_AUDIO',
    { title: '麦克风权限说明', text: '便于您使用该功能进行语音输入、语音识别或语音通话等操作。' },
  ],
])

/** Explains every permission while the phone asks for it, for the rest of the run. An iPhone explains by itself. */
export function perListener() {
  if (isIos) return
  let close: (() => void) | undefined
  permissionAnswered.on(() => close?.())
  permissionAsked.on((asked) => {
    close?.()
    const reason = [...permissionMap].find(([permission]) => asked.includes(permission))?.[1]
    close = reason && openOverlay(PermissionNote, reason).close
  })
}
