import type { equipmentOnline } from '@/utils/api/projects'
import { answers, type ReplyTo } from '../answers.ts'
import { onAlarm } from '../site/alarms.ts'
import { deviceKinds, devicesOf, type DeviceKind } from '../site/devices.ts'
import { conversationsOf } from '../site/messagingDialogs.ts'
import { speak } from '../site/messagingNews.ts'

const safetyOfficer = 1008

/** The site hears of an alarm where it talks. */
onAlarm(({ device, text }) => {
  const group = conversationsOf(safetyOfficer).find(({ projectId }) => projectId === device.projectId)
  if (group) speak(group, safetyOfficer, { msg: { text: `<p>【告警】${device.name}：${text}</p>` } })
})

export default answers({
  'POST /app-api/project-equipment/new/online-device': ({ body }): ReplyTo<typeof equipmentOnline> =>
    (Object.keys(deviceKinds) as DeviceKind[]).map((typeCode) => ({
      typeCode,
      total: devicesOf(body.projectId, typeCode).filter(({ online }) => online).length,
    })),
})
