import Hls from 'hls.js'
import type { Way } from './way'

export const playHls: Way = (video, { url, live }, fail) => {
  const player = new Hls({ backBufferLength: 10, maxBufferLength: live ? 10 : 30 })
  player.on(Hls.Events.ERROR, (_event, { fatal }) => void (fatal && fail('视频播放失败')))
  player.loadSource(url)
  player.attachMedia(video)
  return () => player.destroy()
}
