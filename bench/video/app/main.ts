/* Twelve players at once, as a wall of cameras. */
import { createApp, h } from 'vue'
import FlvPlayer from '@/components/video/FlvPlayer/index.vue'
import '@/styles/tokens.css'
import '@/styles/base.css'

const videos = () => [...document.querySelectorAll('video')]

/** Settles when the picture has changed so often. */
const pictures = (video: HTMLVideoElement, number: number): Promise<void> =>
  new Promise((resolve) => {
    const see = () => (number-- ? video.requestVideoFrameCallback(see) : resolve())
    see()
  })

Object.assign(globalThis, {
  /** Plays these addresses, and gives the milliseconds until all of them move. */
  async playAll(addresses: string[]) {
    const start = performance.now()
    const players = addresses.map((src) =>
      h(FlvPlayer, { src, autoPlay: true, width: '33%', height: '80px' }),
    )
    createApp({ render: () => players }).mount('#app')
    await Promise.all(videos().map((video) => pictures(video, 2)))
    return performance.now() - start
  },
  lostFrames: () =>
    videos().reduce((sum, video) => sum + video.getVideoPlaybackQuality().droppedVideoFrames, 0),
  /** The most seconds of picture that a player holds. */
  held: () =>
    Math.max(...videos().map(({ buffered }) => buffered.end(buffered.length - 1) - buffered.start(0))),
})
