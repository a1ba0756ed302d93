import { currentDetail } from '@/store/modules/project'
import { doris, equipment, type SiteEquipment } from '@/utils/api/devices'

/** The current project, as the site platform knows it. */
export const ofSite = async () => ({ supervise_unique_id: (await currentDetail()).supervise_unique_id })

/** The devices of a kind in the current project. */
export const siteDevices = async (kind: string) =>
  (await equipment.queryDevice({ equipment_type: kind, ...(await ofSite()) })).data ?? []

/** The same, each with what it sent last. Those that work come first. */
export async function liveDevices(kind: string) {
  const devices = (await doris.queryDevice({ equipment_type: kind, ...(await ofSite()) })).data ?? []
  return [
    ...devices.filter(({ isDeviceOnline }) => isDeviceOnline),
    ...devices.filter(({ isDeviceOnline }) => !isDeviceOnline),
  ]
}

/** A device in a list of choices. */
export const nameAndState = ({ equipmentName, isDeviceOnline }: SiteEquipment) =>
  `${equipmentName ?? ''} | ${isDeviceOnline ? '在线' : '离线'}`
