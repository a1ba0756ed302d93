import type { helmetInfo, helmetList, helmetPictures } from '@/utils/api/helmets'
import {
  answers,
  channels as websockets,
  file,
  numberOf,
  recordOf,
  refuse,
  slice,
  textOf,
  type ReplyTo,
} from '../answers.ts'
import { alarms } from '../site/alarms.ts'
import { deviceOf, devicesOf, readingOf } from '../site/devices.ts'
import { placeOf, wearerOf } from '../site/helmets.ts'
import { personOf } from '../site/people.ts'
import { photoOf, scenes, type Scene } from '../site/photos.ts'
import { ago, timeText } from '../site/time.ts'

const helmetsOf = (projectId: unknown) => devicesOf(projectId, 'SmartHelmet')

/** The page that calls a helmet belongs to somebody else; this one stands for it. */
const callPage = `<!doctype html><html lang="zh-CN"><meta charset="utf-8" /><title>视频通话</title>
<style>body{margin:0;height:100vh;display:grid;place-content:center;justify-items:center;gap:12px;font:16px system-ui,sans-serif;color:#fff;background:#252b33}
button{min-width:140px;height:48px;font:inherit;color:#fff;background:#0e8043;border:0;border-radius:24px}.on button{background:#d92d32}</style>
<p id="state">智能安全帽</p><button id="call">呼叫</button>
<script>
  const state = document.getElementById('state'), call = document.getElementById('call')
  let began = 0
  const show = () => (state.textContent = began ? '通话中 ' + Math.floor((Date.now() - began) / 1000) + ' 秒' : '智能安全帽')
  setInterval(show, 500)
  call.onclick = () => {
    began = began ? 0 : Date.now()
    document.body.className = began ? 'on' : ''
    call.textContent = began ? '挂断' : '呼叫'
    show()
    if (began) parent.postMessage({ type: 'call' }, '*')
  }
</script></html>`

/**
 * The call page posts a message of type 'call' to its parent window when a call begins, but none
 * when it ends, so the page that embeds it has to listen for that.
 */
export default answers({
  'GET /helmet/web-view.html': () => file('text/html; charset=utf-8', callPage),
  'POST /app-api/helmet/list': ({ body }): ReplyTo<typeof helmetList> => {
    // Returning an empty array drops a helmet from the list. One without a wearer is compared as
    // an empty name, so any search for a name leaves it out.
    const found = helmetsOf(body.projectId).flatMap((helmet) => {
      const member = wearerOf(helmet)
      const person = personOf(member?.personId)
      if (!(person?.name ?? '').includes(textOf(body.userName))) return []
      return {
        personName: person?.name,
        workType: member?.trade,
        phone: Number(helmet.id) % 4 ? person?.mobile : '',
        headPicUrl: person?.avater,
        status: helmet.online ? 1 : 0,
        equipmentSn: helmet.serial,
        iotUniqueCode: helmet.iotCode,
        projectId: helmet.projectId,
        sipid: `sip-${helmet.id}`,
      }
    })
    // In this body pageNum carries the size of a page, not its number: page 2 with pageNum 10
    // takes the second ten rows.
    return { data: slice(found, { page: body.page, size: body.pageNum }), total: found.length }
  },
  'POST /app-api/helmet/safety_helmet_info': ({ body }): ReplyTo<typeof helmetInfo> => {
    const helmet = deviceOf(body.iotUniqueCode) ?? refuse('没有找到这顶安全帽')
    const person = personOf(wearerOf(helmet)?.personId)
    const { latitude, longitude } = placeOf(helmet)
    // Several values follow from whether the helmet is online, and a missing power reading shows
    // as 0. xPoint is the latitude and yPoint the longitude, the same order as on the websocket.
    return {
      name: person?.name,
      mobile: person?.mobile,
      avater: person?.avater,
      status: helmet.online ? 1 : 0,
      reportedData: {
        batL: Math.round(readingOf(helmet).power ?? 0),
        gpsLevel: helmet.online ? 3 : -1,
        inUse: helmet.online ? '1' : '0',
        isWeared: helmet.online ? '2' : '1',
        netStrenth: helmet.online ? '4G 良好' : '无',
        tcardStatus: '正常',
        phonenumber: `990${helmet.id}0001`,
        simDataNum: '1.2GB',
        xPoint: latitude,
        yPoint: longitude,
      },
      alarmData: alarms
        .filter(({ device }) => device === helmet)
        .slice(0, 5)
        .map(({ text, at }) => ({ type: text, monitorTime: timeText(at), deviceId: helmet.serial })),
      latitude,
      longitude,
    }
  },
  'POST /app-api/helmet/safety_helmet_pic': ({ body }): ReplyTo<typeof helmetPictures> => {
    // Without an iotUniqueCode the pictures of all the project's helmets are mixed into one list.
    const helmets = helmetsOf(body.projectId).filter(
      ({ iotCode }) => !body.iotUniqueCode || iotCode === body.iotUniqueCode,
    )
    const sights = Object.keys(scenes) as Scene[]
    // Pictures are worked out from the helmet's id, so the same helmet keeps the same series. Id 5
    // is odd and gets 12 pictures, the first 3 hours old, the next 20. The body's times are
    // seconds, hence the factor 1000.
    const found = helmets
      .flatMap((helmet) =>
        Array.from({ length: Number(helmet.id) % 2 ? 12 : 7 }, (_, place) => ({
          at: ago({ hours: 3 + place * 17 + (Number(helmet.id) % 5) }),
          imageUrl: photoOf(sights[(place + Number(helmet.id)) % sights.length] ?? 'site', (place % 9) + 1),
        })),
      )
      .filter(
        ({ at }) => at >= numberOf(body.startTime) * 1000 && at <= numberOf(body.endTime, Infinity) * 1000,
      )
      .sort((one, other) => other.at - one.at)
    // The time served only to filter and sort; just the address of each picture goes out.
    return {
      list: slice(found, { page: body.page, size: body.pageNum }).map(({ imageUrl }) => ({ imageUrl })),
    }
  },
})

/**
 * A frame that is not valid JSON becomes an empty object. It then has no cmd and is ignored,
 * instead of throwing inside the socket's listener.
 */
function readFrame(frame: Buffer) {
  try {
    return recordOf(JSON.parse(frame.toString()))
  } catch {
    return {}
  }
}

/** Tells every few seconds where the helmet is that somebody asked for. */
export const channels = websockets({
  '/helmet/ws': (socket) => {
    // Belongs to one connection, so a socket follows a single helmet at a time.
    let timer: ReturnType<typeof setInterval> | undefined
    socket.on('message', (frame: Buffer) => {
      const { cmd, data } = readFrame(frame)
      const helmet = deviceOf(recordOf(data).deviceId)
      // An unknown command or helmet is passed over, and reports already running go on.
      if (cmd !== 'Data' || !helmet) return
      // The place is looked up on each tick, so a moving helmet is reported where it is by then.
      const tell = () => {
        const { latitude, longitude } = placeOf(helmet)
        socket.send(JSON.stringify({ cmd, data: { x_point: latitude, y_point: longitude } }))
      }
      // Without this, every further request would add an interval, and reports for the earlier
      // helmet would go on beside the new ones.
      clearInterval(timer)
      // Sends the first position right away; the interval alone would wait 3 seconds.
      tell()
      timer = setInterval(tell, 3000)
    })
    // Otherwise the interval would outlive the connection and keep sending to a closed socket.
    socket.on('close', () => clearInterval(timer))
  },
})
