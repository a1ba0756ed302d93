import dayjs from 'dayjs'
import { daysFor } from '@/functions/dates'
import { recordData, type CuringRoomRecord } from '@/utils/api/curingRooms'
import { FotRecord, type FogSwitchRecord } from '@/utils/api/fogCannons'
import { electricityRecord, type MeterReading } from '@/utils/api/meters'
import type { ListPage } from '@/utils/api/paging'
import { ofSite } from './site'

/** What a kind of device has recorded, line by line. */
export interface RecordKind<T> {
  columns: readonly (readonly [title: string, text: (row: T) => string | number | undefined])[]
  load: (
    device: string,
    days: readonly string[],
    page: { number: number; size: number },
  ) => Promise<{ data: ListPage<T> }>
}

const listOf = <T>(list: T[] | null | undefined, count: number | undefined) => ({
  data: { list: list ?? [], count: count ?? 0 },
})

export const fogRecords: RecordKind<FogSwitchRecord> = {
  columns: [
    ['控制时间', ({ alarmTime }) => alarmTime?.slice(0, 16)],
    ['设备状态', ({ equipmentType }) => (Number(equipmentType) === 0 ? '关闭' : '开启')],
    ['设备类型', ({ alarmType }) => alarmType],
  ],
  async load(iotUniqueCode, days, { number, size }) {
    const query = { iotUniqueCode, current: number, size, ...daysFor.fogCannons(days) }
    const { data } = await FotRecord({ ...query, equipmentName: '', equipmentType: '' })
    return listOf(data?.alarmQueryVos, data?.total)
  },
}

export const curingRecords: RecordKind<CuringRoomRecord> = {
  columns: [
    ['设备名称', ({ equipmentName }) => equipmentName],
    ['温度', ({ temperature }) => `${temperature ?? '--'}℃`],
    ['湿度', ({ humidity }) => `${humidity ?? '--'}%`],
    ['监测时间', ({ time }) => time?.slice(5, -3)],
  ],
  async load(IotUniqueCode, days, { number, size }) {
    const { data } = await recordData({ IotUniqueCode, page: number, size, ...daysFor.curingRooms(days) })
    return listOf(data?.data, data?.Total)
  },
}

/** The readings of a meter, of this type, for "水" or "电". */
export const meterRecords = (deviceType: string, medium: string): RecordKind<MeterReading> => ({
  columns: [
    ['抄表时间', ({ MeterReadingTime: time }) => (time ? dayjs.unix(time).format('YYYY-MM-DD HH:mm') : '')],
    [`总用${medium}量 ${medium === '电' ? '(kwh)' : '(m³)'}`, ({ TotalUsedAmount }) => TotalUsedAmount],
    ['设备SN', ({ EquipmentSn }) => EquipmentSn],
  ],
  load: async (equipmentId, days, { number, size }) =>
    electricityRecord({
      deviceType,
      equipmentId,
      page: number,
      limit: size,
      ...(await ofSite()),
      ...daysFor.meters(days),
    }),
})
