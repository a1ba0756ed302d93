import { shallowRef } from 'vue'
import { getTimeRange } from '@/functions/dates'
import { readJson, usePage } from '@/platform/pages'
import { noiseDeviceList, type DustNoiseAlarm, type DustNoiseDevice } from '@/utils/api/dustNoise'

export const stations = async () => (await noiseDeviceList()).data ?? []
export const stationText = ({ equName, online }: DustNoiseDevice) => `${equName ?? ''} | ${online ?? ''}`

/** All records of a station begin with the station and the days that its monitor showed. */
export function fromMonitor() {
  const { station, days } = usePage().query
  return {
    first: ({ iotCode }: DustNoiseDevice) => iotCode === station,
    days: shallowRef<readonly string[]>(readJson(days) ?? getTimeRange('today')),
  }
}

/** The value that an alarm is about. */
export const alarmValue = ({ alarm, pm10value, pm25value, noise }: DustNoiseAlarm) =>
  ({ PM10报警: pm10value, 'PM2.5报警': pm25value, 噪音报警: `${noise ?? ''}db` })[alarm?.trim() ?? '']
