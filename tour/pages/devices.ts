/*
 * Lists stops for the devices of a site: cranes, lifts, sprinklers, meters, noise stations, alarms
 * and helmets. Three helpers carry the repeated gestures: tab builds a steps function, choose
 * switches the device, and lookIntoCab combines tab with a camera. Stops with live pictures finish
 * through the imported moving, the others mostly by waiting for a text or a button.
 */
import type { Page } from 'playwright-core'
import { devicesOf } from '../../server/site/devices.ts'
import { moving } from './cameras.ts'
import { top, type Stop } from '../stop.ts'

/**
 * Takes the name first and the phone later, so tab('报警统计') can stand directly as steps, while
 * lookIntoCab calls the result at once with its phone.
 */
const tab = (name: string) => (phone: Page) => top(phone).getByRole('tab', { name }).tap()

/** Takes another device in the box on top of the page. */
async function choose(phone: Page, name: string) {
  // The box belongs to the top page, but its options are looked up on the whole phone.
  await top(phone).locator('.choice-box').first().tap()
  await phone.getByRole('option', { name }).tap()
}

/**
 * The order is fixed: the camera tab holds the cab button, and that button leads to the camera
 * tapped next.
 */
async function lookIntoCab(phone: Page) {
  await tab('视频监控')(phone)
  await top(phone).getByRole('button', { name: '驾驶室监控' }).tap()
  await top(phone).getByText('驾驶室摄像头').tap()
  await moving(phone)
}

/**
 * Read once when the module loads. Without a humidity device in project 2001 it is undefined
 * instead of throwing.
 */
const sensor = devicesOf('2001', 'Humiture')[0]?.iotCode

export default [
  {
    path: 'pages/staging/tower/index',
    about: 'shows what is on the hook',
    steps: async (phone) => {
      await top(phone).getByText('吊钩').first().tap()
      await moving(phone)
    },
  },
  { path: 'pages/staging/tower/index', about: 'alarms', steps: tab('报警统计') },
  { path: 'pages/staging/tower/index', about: 'looks into a cab', steps: lookIntoCab },
  { path: 'pages/staging/lift/index' },
  { path: 'pages/staging/smart/index', about: 'alarms', steps: tab('报警统计') },
  { path: 'pages/staging/Edgeprotection/index', about: 'alarms', steps: tab('报警统计') },
  { path: 'pages/staging/Unloading/index', about: 'cameras', steps: tab('视频监控') },
  {
    path: 'pages/staging/Fot/index',
    about: 'switched',
    // The button offers the opposite of the present state, so seeing 关闭 after tapping 开启 means the
    // switch went through.
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '开启' }).tap()
      await top(phone).getByRole('button', { name: '关闭' }).waitFor()
    },
  },
  {
    path: 'pages/staging/Fot/index',
    about: 'offline, with all of its records',
    // The list grows as its end is scrolled into view. isVisible answers at once without waiting,
    // so the loop scrolls again until the closing line shows.
    steps: async (phone) => {
      await choose(phone, '围墙喷淋')
      await top(phone).getByRole('button', { name: '全部' }).tap()
      const end = top(phone).getByText('没有更多了')
      while (!(await end.isVisible())) await top(phone).locator('.end').scrollIntoViewIfNeeded()
    },
  },
  { path: 'pages/staging/Standard/index', steps: (phone) => top(phone).getByText('℃').first().waitFor() },
  { path: 'pages/staging/StandardRecord/index', query: { iot: sensor } },
  { path: 'pages/staging/water/index', steps: (phone) => top(phone).getByText('KSWA').first().waitFor() },
  {
    path: 'pages/staging/Electricity/index',
    about: 'another meter, and its readings',
    steps: async (phone) => {
      await choose(phone, '塔吊专用电表')
      await top(phone).getByRole('button', { name: '全部' }).tap()
      await top(phone).getByText('总用电量 (kwh)').waitFor()
    },
  },
  { path: 'pages/staging/noise/index', about: 'with its camera', steps: (phone) => moving(phone) },
  {
    path: 'pages/staging/noise/index',
    about: 'a week, down to its end',
    // The last card counts as drawn with either an svg or a canvas, so the check doesn't depend on
    // how the chart is rendered.
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '近7天' }).tap()
      await top(phone).getByText('监测时间').first().waitFor()
      await top(phone).getByText('报警类型分布').scrollIntoViewIfNeeded()
      await top(phone).locator('.card').last().locator('svg, canvas').first().waitFor()
    },
  },
  {
    path: 'pages/staging/noise/index',
    about: 'all records of the station and the days that are shown',
    // Station and day are chosen before the history card is opened. The last two waits then look
    // for both choices, the day by its pressed state, to show that they were carried along.
    steps: async (phone) => {
      await top(phone).locator('.choice-box').first().tap()
      await phone.getByRole('option', { name: '东侧围墙' }).tap()
      await top(phone).getByRole('button', { name: '昨天' }).tap()
      // Limited to the history card, because 全部 is too common a word to be unique on a page.
      await top(phone).locator('.card', { hasText: '历史数据' }).getByText('全部').tap()
      await top(phone).locator('.choice-box', { hasText: '东侧围墙' }).waitFor()
      await top(phone).getByRole('button', { name: '昨天', pressed: true }).waitFor()
    },
  },
  {
    path: 'pages/staging/AlarmRecord/index',
    about: 'of one kind',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '近7天' }).tap()
      await top(phone).getByRole('button', { name: '全部类型' }).tap()
      await phone.getByRole('option', { name: 'PM10' }).tap()
    },
  },
  { path: 'pages/staging/HistoricalData/index' },
  { path: 'pages/staging/Safety/Safety', query: { projectId: '2001' } },
  {
    path: 'pages/staging/Safety/Safety',
    query: { projectId: '2001' },
    about: 'follows a helmet',
    // Waiting for hidden also succeeds if the connecting notice has not appeared yet, so the
    // battery text is what really confirms the helmet's data.
    steps: async (phone) => {
      await top(phone).getByText('设备编号').first().tap()
      await top(phone).getByText('正在连接定位服务').waitFor({ state: 'hidden' })
      await top(phone).getByText('当前电量百分比').waitFor()
    },
  },
  { path: 'pages/staging/Safety/all-images', query: { data: { projectId: '2001' } } },
] satisfies Stop[]
