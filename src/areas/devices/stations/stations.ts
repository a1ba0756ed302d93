import { noiseDeviceList, type DustNoiseAlarm, type DustNoiseDevice } from '@/utils/api/dustNoise'

export const stations = async () => (await noiseDeviceList()).data ?? []
export const stationText = ({ equName, online }: DustNoiseDevice) => `${equName ?? ''} | ${online ?? ''}`

/** The value that an alarm is about. */
export const alarmValue = ({ alarm, pm10value, pm25value, noise }: DustNoiseAlarm) =>
  ({ PM10报警: pm10value, 'PM2.5报警': pm25value, 噪音报警: `${noise ?? ''}db` })[alarm?.trim() ?? '']
