import mpegts from 'mpegts.js'
import type { Way } from './way'

mpegts.LoggingControl.enableAll = false

const settings = {
  liveBufferLatencyChasing: true,
  liveBufferLatencyMaxLatency: 3,
  autoCleanupSourceBuffer: true,
  autoCleanupMaxBackwardDuration: 10,
  autoCleanupMinBackwardDuration: 3,
}

/** FLV, mostly over a websocket. */
export const playFlv: Way = (video, { url, live }, fail) => {
  const player = mpegts.createPlayer({ type: 'flv', isLive: live, url }, settings)
  player.on(mpegts.Events.ERROR, () => fail('视频播放失败'))
  // So it calls the end of a live stream.
  player.on(mpegts.Events.LOADING_COMPLETE, () => live && fail('视频已中断'))
  player.attachMediaElement(video)
  player.load()
  return () => player.destroy()
}
