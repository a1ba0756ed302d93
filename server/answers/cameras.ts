/*
 * Plays and steers the cameras, live and from recordings. A start request answers with addresses,
 * and the phone then fetches the video from them, over HTTP here or over the sockets in
 * `channels`. Both halves meet in the name of the stream, which has the form `channel/view` and is
 * the key given to `play` and `hlsFile`. Viewers, presets and recordings are kept by the site
 * modules.
 */
import { Readable } from 'node:stream'
import type { ContentList, queryPreset } from '@/utils/api/cameras'
import {
  answers,
  channels as websockets,
  file,
  refuse,
  textOf,
  whole,
  type Ask,
  type Channel,
  type ReplyTo,
} from '../answers.ts'
import { addPreset, cameraAt, order, presets, startLive, stopLive, turn } from '../site/cameras.ts'
import { cameras } from '../site/deviceCameras.ts'
import { recordingsOf, seek, startRecording, stopRecording } from '../site/recordings.ts'
import { hlsFile, play } from '../site/streams/index.ts'

const cameraOf = ({ params }: Ask) => cameraAt(params.channel) ?? refuse('没有这个摄像头')
/** Somebody may watch on two phones; each has a login of its own. */
const phoneOf = ({ header }: Ask) => header('token')
/**
 * Puts together again the name that `addressesOf` wrote into the path, so a name must have exactly
 * two parts. A recording uses its stream as the channel and `main` as the view.
 */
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
    // Checked before `startLive`, so a camera that is offline is not started for anybody.
    if (!camera.online) refuse('设备离线')
    const { ws_flv, ...others } = addressesOf(startLive(camera, phoneOf(ask)), ask.origin)
    // An H.265 camera gets no FLV address, as classic FLV does not define that codec; the other
    // three ways remain.
    return camera.codec === 'H.265' ? others : { ws_flv, ...others }
  },
  'GET /api/play/stop/:channel/:device': (ask) => stopLive(cameraOf(ask), phoneOf(ask)),
  'POST /api/ptzControl/:device/:channel': (ask) => order(cameraOf(ask), textOf(ask.body.command)),

  'GET /project-api/qvVideoPreset/vidMonInFo/queryPreset/:id': ({ params }): ReplyTo<typeof queryPreset> =>
    presets
      .filter(({ camera }) => camera.id === params.id)
      .map(({ id, name, camera }) => ({ id, presetName: name, equipmentId: camera.id })),
  'POST /project-api/qvVideoPreset/vidMonInFo/preset': ({ body }) =>
    addPreset(cameras.find(({ id }) => id === body.equipmentId) ?? refuse('没有这个摄像头')),
  'GET /project-api/qvVideoPreset/vidMonInFo/recoverPreset/:id': ({ params }) => {
    const { camera, at } = presets.find(({ id }) => id === params.id) ?? refuse('预置位不存在')
    turn(camera, 0, at)
  },
  'DELETE /project-api/qvVideoPreset/vidMonInFo/deleteVideoPreset/:id': ({ params }) => {
    const at = presets.findIndex(({ id }) => id === params.id)
    // Without this check a missing preset would give -1, and `splice` would remove the last one.
    if (at < 0) refuse('预置位不存在')
    presets.splice(at, 1)
  },

  'GET /api/gb_record/query/:channel/:same': (ask) => ({
    recordList: recordingsOf(cameraOf(ask), (ask.query.startTime ?? '').slice(0, 10)),
  }),
  'GET /api/playback/start/:device/:channel': (ask) => {
    const { startTime = '', endTime = '' } = ask.query
    const stream = startRecording(cameraOf(ask), { startTime, endTime })
    // A recording plays through the same paths as a live picture, but only its two HTTP addresses
    // are sent.
    const { fmp4, hls } = addressesOf(`${stream}/main`, ask.origin)
    return whole({ code: 200, msg: '', data: { stream }, stream, channelId: ask.params.channel, fmp4, hls })
  },
  'GET /api/playback/stop/:device/:channel/:stream': ({ params }) => stopRecording(params.stream ?? ''),
  'GET /api/playback/seek/:stream/:seconds': ({ params }) =>
    seek(params.stream ?? '', Number(params.seconds)) || refuse('回放已结束'),

  'GET /sample/live/:channel/:view/live.mp4': (ask) =>
    file('video/mp4', Readable.from(play(streamOf(ask), 'mp4'))),
  'GET /sample/live/:channel/:view/:file': async (ask) => {
    // The path for `live.mp4` fits this pattern too, so its own route has to be matched first. A
    // name without a file here ends in a 404.
    const found = await hlsFile(streamOf(ask), ask.params.file ?? '')
    return file(...(found ?? refuse('没有这个视频', 404)), { 'cache-control': 'no-store' })
  },
})

const sendStream =
  (format: 'mp4' | 'flv'): Channel =>
  async (socket, ask) => {
    for await (const part of play(streamOf(ask), format)) {
      // Stops once the phone has gone. Leaving the loop also ends the iteration of `play`, which
      // would otherwise go on producing parts for nobody.
      if (socket.readyState !== socket.OPEN) return
      socket.send(part)
    }
    // Reached when the stream itself runs out, so that the phone learns of the end.
    socket.close()
  }

/**
 * These paths must match the socket addresses that `addressesOf` hands out.
 */
export const channels = websockets({
  '/sample/sockets/:channel/:view/live.mp4': sendStream('mp4'),
  '/sample/sockets/:channel/:view/live.flv': sendStream('flv'),
})
