import { Readable } from 'node:stream'
import type { ContentList } from '@/utils/api/cameras'
import {
  answers,
  channels as websockets,
  file,
  refuse,
  type Ask,
  type Channel,
  type ReplyTo,
} from '../answers.ts'
import { cameraAt, startLive, stopLive } from '../site/cameras.ts'
import { hlsFile, play } from '../site/streams/index.ts'

const cameraOf = ({ params }: Ask) => cameraAt(params.channel) ?? refuse('没有这个摄像头')
const streamOf = ({ params }: Ask) => `${params.channel}/${params.view}`

/** Where a stream plays, in each way that a phone may know. */
function addressesOf(name: string, origin: string) {
  const socket = `${origin.replace('http', 'ws')}/sample/sockets/${name}`
  return {
    ws_fmp4: `${socket}/live.mp4`,
    ws_flv: `${socket}/live.flv`,
    fmp4: `/sample/live/${name}/live.mp4`,
    hls: `/sample/live/${name}/index.m3u8`,
  }
}

export default answers({
  'GET /api/play/start/:channel/:device': (ask): ReplyTo<typeof ContentList> => {
    const camera = cameraOf(ask)
    if (!camera.online) refuse('设备离线')
    const { ws_flv, ...others } = addressesOf(startLive(camera), ask.origin)
    return camera.codec === 'H.265' ? others : { ws_flv, ...others }
  },
  'GET /api/play/stop/:channel/:device': (ask) => stopLive(cameraOf(ask)),

  'GET /sample/live/:channel/:view/live.mp4': (ask) =>
    file('video/mp4', Readable.from(play(streamOf(ask), 'mp4'))),
  'GET /sample/live/:channel/:view/:file': async (ask) => {
    const found = await hlsFile(streamOf(ask), ask.params.file ?? '')
    return file(...(found ?? refuse('没有这个视频', 404)), { 'cache-control': 'no-store' })
  },
})

const sendStream =
  (format: 'mp4' | 'flv'): Channel =>
  async (socket, ask) => {
    for await (const part of play(streamOf(ask), format)) {
      if (socket.readyState !== socket.OPEN) return
      socket.send(part)
    }
    socket.close()
  }

export const channels = websockets({
  '/sample/sockets/:channel/:view/live.mp4': sendStream('mp4'),
  '/sample/sockets/:channel/:view/live.flv': sendStream('flv'),
})
