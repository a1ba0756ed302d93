import { gateList, listEquipmentOnline, type GateName } from '@/utils/api/gates'

export interface FaceGate extends GateName {
  name: string
  /** In words: "在线", "离线". */
  online: string
}

/** All gates of the project, each with its state. */
export async function loadGates(): Promise<FaceGate[]> {
  const all = { equipmentType: 'Personnel', limit: 9999, page: 1 } as const
  const [gates, states] = await Promise.all([gateList(all), listEquipmentOnline(all)])
  const online = new Map(states.data?.list?.map((state) => [state.id, state.online]))
  return (gates.data?.list ?? []).map(({ id, equipmentSn, equipmentName }) => ({
    equipmentId: id,
    equipmentSn,
    name: equipmentName,
    online: online.get(id) ?? '离线',
  }))
}
