import { refuse } from '../answers.ts'
import type { Control } from '../controls.ts'
import { alarms, raiseAlarm } from '../site/alarms.ts'
import { devices } from '../site/devices.ts'
import { timeText } from '../site/time.ts'

export default [
  {
    title: '触发告警',
    about: '设备马上报警，安全总监会在群里通知。',
    fields: () => [
      { name: 'device', label: '设备', options: devices.map(({ id, name }) => [id, name] as const) },
      { name: 'text', label: '内容（可不填）' },
    ],
    button: '报警',
    act({ device: id, text }) {
      const device = devices.find((one) => one.id === id) ?? refuse('没有这台设备')
      const alarm = raiseAlarm(device, text ? { text } : {})
      return `${device.name}：${alarm.text}`
    },
    rows: () =>
      alarms.slice(0, 3).map(({ device, text, at }) => ({
        text: device.name,
        about: `${text}　${timeText(at).slice(5, 16)}`,
      })),
  },
] satisfies Control[]
