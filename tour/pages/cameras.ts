/*
 * Lists the stops for cameras: live pictures, recordings and traced alarms. `camera` turns a
 * device's name into the query that its pages expect, and `moving` is how the steps tell that a
 * video really plays rather than merely being on the page. Steps usually start a player and then
 * wait for `moving`, which other modules can import as well.
 */
import type { Page } from 'playwright-core'
import { cameras } from '../../server/site/deviceCameras.ts'
import { tracedAlarms } from '../../server/site/tracedAlarms.ts'
import { top, type Stop } from '../stop.ts'

/** So many players have shown a moving picture. On a busy machine each of them stands now and then. */
export const moving = (phone: Page, number = 1) =>
  phone.waitForFunction((wanted) => {
    // This function runs in the browser and sees nothing of this module, so the number comes in as
    // an argument. Pages marked inert are left out, so their players don't count.
    const videos = [...document.querySelectorAll<HTMLVideoElement>('.page:not([inert]) video')]
    // `played` lists the stretches shown so far and keeps them when a player stands still. One
    // stretch must be longer than 0.2 seconds: 0.3 counts, while 0.1 and 0.15 apart do not.
    const moved = ({ played }: HTMLVideoElement) =>
      Array.from({ length: played.length }, (_, at) => played.end(at) - played.start(at)).some(
        (seconds) => seconds > 0.2,
      )
    return videos.filter(moved).length >= wanted
  }, number)

/** What opens a camera's own pages. */
function camera(name: string) {
  // The name must be one the server knows. Otherwise this throws while the list below is built,
  // not at a single stop.
  const { deviceId, channelId, id, fixed } = cameras.find(({ device }) => device.name === name)!
  return { deviceId, channelId, id, category: fixed ? 'gun' : 'dome', CameraName: name }
}

export default [
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'four play at once',
    // All four are started before the wait, which needs four videos that have moved on the same
    // page.
    steps: async (phone) => {
      for (const name of ['西门', '东门', '钢筋加工区', '基坑全景'])
        await top(phone).locator('.card', { hasText: name }).getByText('点击播放').tap()
      await moving(phone, 4)
    },
  },
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'one that few phones can decode, then into a view and back',
    steps: async (phone) => {
      const card = top(phone).locator('.card', { hasText: '3号楼顶层' })
      await card.getByText('点击播放').tap()
      // Either outcome will do: the card says that it can't play the video, or it plays.
      // `Promise.any` fails only if both waits do.
      await Promise.any([card.getByRole('alert').waitFor(), moving(phone)])
      await top(phone).locator('.card', { hasText: '东门' }).getByText('进入视频').tap()
      await moving(phone)
      await top(phone).getByRole('button', { name: '返回' }).tap()
      // Back from the view, the card must offer to start playing again.
      await top(phone).locator('.card', { hasText: '东门' }).getByText('点击播放').waitFor()
    },
  },
  {
    path: 'pages/staging/videMonitoring/EnableplaybackFlv',
    query: camera('东门'),
    steps: (phone) => moving(phone),
  },
  {
    path: 'pages/staging/videMonitoring/EnableplaybackFlv',
    query: camera('西门'),
    about: 'a fixed camera',
    steps: (phone) => moving(phone),
  },
  {
    path: 'pages/staging/videMonitoring/EnableplaybackFlv',
    query: camera('钢筋加工区'),
    about: 'its positions',
    steps: async (phone) => {
      await top(phone).getByText('预置位').tap()
      await top(phone).getByText('添加').tap()
      // Another phone of the tour may have added one, too.
      await top(phone).locator('li', { hasText: '预置位' }).getByText('查看').last().tap()
      await moving(phone)
    },
  },
  {
    path: 'pages/staging/videMonitoring/Enableplayback',
    query: camera('东门'),
    steps: (phone) => moving(phone),
  },
  {
    path: 'pages/staging/videMonitoring/Replayrecord',
    query: camera('东门'),
    steps: async (phone) => {
      await moving(phone)
      // Only some minutes on: a day that has just begun has no more yet.
      await top(phone)
        .getByRole('slider')
        .tap({ position: { x: 200, y: 30 } })
      await moving(phone)
    },
  },
  {
    path: 'pages/staging/videMonitoring/playBack',
    steps: async (phone) => {
      await top(phone).getByText('钢筋加工区').tap()
      await top(phone).getByText('00:00:00').waitFor()
    },
  },
  {
    path: 'pages/staging/videMonitoring/playBack',
    about: 'a recording',
    // The camera comes first, since its recordings are listed after the tap. The one that starts
    // at midnight is then played.
    steps: async (phone) => {
      await top(phone).getByText('东门').tap()
      await top(phone).getByText('00:00:00').tap()
      await moving(phone)
    },
  },
  {
    path: 'pages/staging/trace/index',
    query: { projectId: '2001' },
    about: 'of one kind',
    // The kind of device is chosen before the kind of alarm. The options are sought on the whole
    // phone, the cards only in the top page.
    steps: async (phone) => {
      await top(phone).getByText('全部指标').tap()
      await phone.getByRole('option', { name: '塔吊' }).tap()
      await top(phone).getByText('全部报警').tap()
      await phone.getByRole('option', { name: '载重超限' }).tap()
      await top(phone).locator('.card', { hasText: '载重超限' }).first().waitFor()
    },
  },
  {
    path: 'pages/staging/trace/form',
    query: { qvDeviceAlarmId: JSON.stringify(tracedAlarms('2001', 'real-time')[0]?.id) },
    // Locking waits until the recording moves, and counts as done once the message appears.
    steps: async (phone) => {
      await moving(phone)
      await top(phone).getByText('锁定').tap()
      await phone.getByText('锁定成功').waitFor()
    },
  },
] satisfies Stop[]
