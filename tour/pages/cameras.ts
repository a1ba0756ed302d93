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
] satisfies Stop[]
