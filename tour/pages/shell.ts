/*
 * Checks how the app moves between pages: by its tabs, by its own back button, and by the
 * browser's history, also after a reload. `reach` is the check that follows a move; it passes when
 * the wanted page is the active one. `back` and `tab` press the app's own controls, while `goBack`
 * and `goForward` act on the browser, and the stops mix both to see that the two stay in step.
 */
import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

/**
 * A page that lies under another may still be in the document but is inert, so its mere presence
 * does not count.
 */
const reach = (phone: Page, path: string) =>
  phone.locator(`.page:not([inert])[data-page="${path}"]`).waitFor()
const back = (phone: Page) => top(phone).getByRole('button', { name: '返回' }).tap()
/**
 * Searches only inside the navigation, because a tab's name can also stand in the page itself.
 */
const tab = (phone: Page, name: string) => top(phone).getByRole('navigation').getByText(name).tap()

export default [
  { path: 'pages/staging/index' },
  { path: 'pages/news/index' },
  { path: 'pages/plan/index' },
  { path: 'pages/my/index' },
  {
    path: 'pages/my/index',
    about: 'from tab to tab',
    steps: async (phone) => {
      // Opens the bare origin without a page path, so the app has to choose its first page by
      // itself.
      await phone.goto(new URL('/', phone.url()).href)
      await reach(phone, 'pages/staging/index')
      await tab(phone, '消息')
      await reach(phone, 'pages/news/index')
      await tab(phone, '计划')
      await reach(phone, 'pages/plan/index')
      await tab(phone, '我的')
      await reach(phone, 'pages/my/index')
    },
  },
  {
    path: 'pages/my/index',
    about: 'there and back',
    steps: async (phone) => {
      await top(phone).getByText('设置').tap()
      await reach(phone, 'pages/Settings/Settings')
      await top(phone).getByText('修改密码').tap()
      await reach(phone, 'pages/Settings/word')
      await back(phone)
      await reach(phone, 'pages/Settings/Settings')
      await phone.goBack()
      await reach(phone, 'pages/my/index')
      // Forward must lead to the settings and not to the password page: the app's back button has
      // already left that one behind.
      await phone.goForward()
      await reach(phone, 'pages/Settings/Settings')
      await phone.goBack()
      await reach(phone, 'pages/my/index')
    },
  },
  {
    path: 'pages/my/index',
    about: 'after the phone ended the app',
    steps: async (phone) => {
      await top(phone).getByText('设置').tap()
      await top(phone).getByText('修改密码').tap()
      await reach(phone, 'pages/Settings/word')
      await phone.reload()
      await reach(phone, 'pages/Settings/word')
      // After the reload the pages below the password page are no longer in memory, yet both steps
      // back must still find them in order.
      await back(phone)
      await reach(phone, 'pages/Settings/Settings')
      await back(phone)
      await reach(phone, 'pages/my/index')
    },
  },
  {
    path: 'pages/my/index',
    about: 'back on a busy phone',
    steps: async (phone) => {
      // Delays each `history.go` by 1.2 seconds to imitate a slow phone. `bind` is needed because
      // the browser's function fails when called without its history object; `void` drops the
      // timer's id.
      await phone.evaluate(() => {
        const go = history.go.bind(history)
        history.go = (steps) => void setTimeout(() => go(steps), 1200)
      })
      await top(phone).getByText('设置').tap()
      await reach(phone, 'pages/Settings/Settings')
      await back(phone)
      // Longer than the delay, with 1.8 seconds to spare, so a second step back that arrives late
      // would show up as the wrong page.
      await phone.waitForTimeout(3000)
      await reach(phone, 'pages/my/index')
    },
  },
  {
    path: 'pages/my/index',
    as: 'nobody',
    about: 'back closes a question first',
    steps: async (phone) => {
      await top(phone).getByText('客服热线').tap()
      await phone.getByText('前往登录').waitFor()
      // The browser's back may close only the question; the page beneath must stay where it is.
      await phone.goBack()
      await phone.getByText('前往登录').waitFor({ state: 'hidden' })
      await reach(phone, 'pages/my/index')
    },
  },
  {
    path: 'pages/staging/index',
    about: 'a typed address, reloaded',
    steps: async (phone) => {
      // The number from the address is shown masked, with its first three and last four digits. It
      // is checked after arriving, after going forward and after the reload, so the query must
      // survive all three.
      const shown = () => top(phone).getByText('154****0009').waitFor()
      await phone.evaluate(() => (location.hash = '#/pages/Settings/word?mobile=15400000009'))
      await shown()
      await phone.goBack()
      await reach(phone, 'pages/staging/index')
      await phone.goForward()
      await shown()
      await phone.reload()
      await shown()
      // The page was reached by a typed address and then reloaded, and still the app's own button
      // has to find the page before it.
      await back(phone)
      await reach(phone, 'pages/staging/index')
    },
  },
] satisfies Stop[]
