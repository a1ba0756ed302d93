import type { HelmetState } from '@/utils/api/helmets'

const uses: Record<string, string> = { 1: '本地录制', 2: '正在监控', 3: '正在视频通话' }
const worn: Record<string, string> = { 1: '未佩戴', 2: '已佩戴' }

/** The helmet counts these as texts; a number means none of them. */
const named = (names: Record<string, string>, value: unknown) =>
  (typeof value === 'string' && names[value]) || '默认'

/** What a helmet doesn't tell isn't guessed. */
const told = (value: unknown, text: string) => (value === undefined || value === null ? undefined : text)

/** How a helmet is, line by line. */
export const stateRows = (state: HelmetState) =>
  [
    ['当前电量百分比：', told(state.batL, `${state.batL}%`)],
    [
      'GPS信号强度：',
      told(state.gpsLevel, state.gpsLevel === -1 ? '无信号' : state.gpsLevel === 0 ? '信号弱' : '信号强'),
    ],
    ['帽子状态：', named(uses, state.inUse)],
    ['佩戴状态：', named(worn, state.isWeared)],
    ['网络信号：', state.netStrenth],
    ['SIM卡检测：', state.tcardStatus],
    ['SIM卡号：', state.phonenumber],
    ['当月已用流量：', state.simDataNum],
    ['经度：', state.yPoint],
    ['纬度：', state.xPoint],
  ] as const
