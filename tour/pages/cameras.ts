import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

/** So many pictures move. */
export const moving = (phone: Page, number = 1) =>
  phone.waitForFunction((wanted) => {
    const videos = [...document.querySelectorAll<HTMLVideoElement>('.page:not([inert]) video')]
    return (
      videos.filter(({ currentTime, readyState }) => currentTime > 0.2 && readyState > 2).length >= wanted
    )
  }, number)

/** Opens a camera's own page from the list. */
async function view(phone: Page, name: string) {
  await top(phone).locator('.card', { hasText: name }).getByText('进入视频').tap()
  await moving(phone)
}

export default [
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'four play at once',
    steps: async (phone) => {
      for (const name of ['西门', '东门', '钢筋加工区', '基坑全景'])
        await top(phone).locator('.card', { hasText: name }).getByText('点击播放').tap()
      await moving(phone, 4)
    },
  },
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'one is opened',
    steps: (phone) => view(phone, '东门'),
  },
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'a camera that turns, with its positions',
    steps: async (phone) => {
      await view(phone, '东门')
      await top(phone).getByText('预置位').tap()
      await top(phone).getByText('添加').tap()
      await top(phone).getByText('预置位1').waitFor()
    },
  },
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'a fixed camera',
    steps: (phone) => view(phone, '西门'),
  },
  {
    path: 'pages/staging/videMonitoring/index',
    about: 'recordings at a moment',
    steps: async (phone) => {
      await view(phone, '东门')
      await top(phone).getByText('回放记录').tap()
      await moving(phone)
      await top(phone)
        .getByRole('slider')
        .tap({ position: { x: 300, y: 30 } })
      await moving(phone)
    },
  },
  {
    path: 'pages/staging/videMonitoring/playBack',
    steps: async (phone) => {
      await top(phone).getByText('钢筋加工区').tap()
      await top(phone).getByText('06:00:00').waitFor()
    },
  },
  {
    path: 'pages/staging/videMonitoring/playBack',
    about: 'a recording',
    steps: async (phone) => {
      await top(phone).getByText('东门').tap()
      await top(phone).getByText('06:00:00').tap()
      await moving(phone)
    },
  },
  { path: 'pages/staging/trace/index', query: { projectId: '2001' } },
  {
    path: 'pages/staging/trace/index',
    query: { projectId: '2001' },
    about: 'an alarm and its cameras',
    steps: async (phone) => {
      await top(phone).locator('.card').nth(1).tap()
      await moving(phone)
      await top(phone).getByText('锁定').tap()
      await phone.getByText('锁定成功').waitFor()
    },
  },
] satisfies Stop[]
