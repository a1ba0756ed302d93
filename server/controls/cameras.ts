import { refuse } from '../answers.ts'
import type { Control } from '../controls.ts'
import { troubles } from '../site/cameras.ts'
import { cameras } from '../site/deviceCameras.ts'
import type { Trouble } from '../site/streams/index.ts'

const kinds: Record<Trouble, string> = {
  none: '正常',
  cut: '中断',
  silent: '连着，但不再有画面',
  late: '晚 5 秒开始',
  never: '一直不开始',
}

export default [
  {
    title: '摄像头故障',
    about: '视频马上这样，直到恢复正常。',
    fields: () => [
      {
        name: 'camera',
        label: '摄像头',
        options: cameras.map(({ id, device }) => [id, device.name] as const),
      },
      { name: 'trouble', label: '怎么了', options: Object.entries(kinds), value: 'cut' },
    ],
    button: '执行',
    act({ camera: id, trouble }) {
      const camera = cameras.find((one) => one.id === id) ?? refuse('没有这个摄像头')
      const kind = Object.hasOwn(kinds, trouble ?? '') ? (trouble as Trouble) : refuse('没有这种故障')
      if (kind === 'none') troubles.delete(camera)
      else troubles.set(camera, kind)
      return `${camera.device.name}：${kinds[kind]}`
    },
    rows: () => [...troubles].map(([{ device }, trouble]) => ({ text: device.name, about: kinds[trouble] })),
  },
] satisfies Control[]
