import type { Browser, Page } from 'playwright-core'
import { startSite } from '../../server/index.ts'
import { storageOf } from '../../server/site/logins.ts'
import { people } from '../../server/site/people.ts'
import { inTurns, slowPhone } from '../stopwatch.ts'

const count = 2000
/** The longest frame that may be, in milliseconds. */
const limits = { contacts: 200, list: 100 }

const names = '赵钱孙李周吴郑王冯陈'
const nameOf = (at: number) => `${names[at % 10]}${names[Math.floor(at / 10) % 10]}${at}`
const photoOf = (at: number) => `/static/img/toux.png?${at}`

/** All of them come at once. */
const contacts = Array.from({ length: count }, (_, id) => ({
  ...{ id: `${id}`, baseUserId: id, baseUserName: nameOf(id), baseUserHeadImg: photoOf(id) },
  ...{ baseUserPhoneNo: '', deptName: '木工班', compantName: '梧桐木作' },
}))
/** These come by twenty. */
const members = Array.from({ length: 2 * count }, (_, id) => ({
  ...{ id: `${id}`, userId: `${id}`, personnelName: nameOf(id), headPic: photoOf(id) },
  ...{ postName: '木工', dept: '木工班', companyName: '梧桐木作' },
}))

/** Runs in the browser: `longest` is the longest time between two frames since it was last set to 0. */
const watchFrames = `
  globalThis.longest = 0
  let last = performance.now()
  const next = () => {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
    requestAnimationFrame(next)
  }
  requestAnimationFrame(next)`

/** Runs in the browser: scrolls down until a list has asked for so many pages of 20 rows. */
const readOn = `globalThis.readOn = (pages) => new Promise((resolve) => {
  const scroller = document.querySelector('.page:not([inert]) .page-scroll')
  const step = () => {
    if (globalThis.asked >= pages) return resolve()
    scroller.scrollTop += 400
    requestAnimationFrame(step)
  }
  step()
})`

async function answer(page: Page, call: string, data: (ask: { pageNum?: number }) => unknown) {
  await page.route(`**${call}`, async (route) => {
    const ask = route.request().postDataJSON() as { pageNum?: number }
    await page.evaluate(`globalThis.asked = ${ask.pageNum ?? 1}`)
    await route.fulfill({ json: { code: 200, msg: '', data: data(ask) } })
  })
}

/** The longest frame while 2,000 contacts open, and while somebody reads on in a list after 2,000 rows. */
export default async function lists(browser: Browser) {
  const site = await startSite({ port: 0 })
  const measure = async () => {
    const phone = await slowPhone(
      browser,
      `http://localhost:${site.port}/#/pages/my/index`,
      people[0] && storageOf(people[0]),
    )
    const { page } = phone
    await phone.loaded('.page:not([inert]) .page-scroll > *')
    await page.waitForLoadState('networkidle')
    await answer(page, '/project-user/list', () => ({ count, list: contacts }))
    await answer(page, '/community-user/personnel', ({ pageNum = 1 }) => ({
      count: members.length,
      data: members.slice((pageNum - 1) * 20, pageNum * 20),
    }))
    const longest = () => page.evaluate<number>('longest')

    await page.evaluate(`${watchFrames}; ${readOn}; location.hash = '#/pages/news/maillist/index'`)
    await page.evaluate(`stood('.contact', 20)`)
    await page.waitForTimeout(1000)
    const opened = await longest()

    await page.evaluate(`location.hash = '#/pages/circle/install/AllPersonnel?projectId=2001'`)
    await page.evaluate(`stood('.person', 14)`)
    await page.evaluate(`readOn(${count / 20})`)
    await page.evaluate(`longest = 0`)
    await page.evaluate(`readOn(${count / 20 + 10})`)
    const read = await longest()
    await phone.close()
    return { opened, read }
  }
  const [figures = {}] = await inTurns(3, [measure])
  await site.close()
  const { opened = 0, read = 0 } = figures
  console.log(
    `The longest frame: ${opened.toFixed(0)} ms while ${count} contacts open (limit ${limits.contacts} ms), ` +
      `${read.toFixed(0)} ms in a list after ${count} rows (limit ${limits.list} ms)`,
  )
  if (opened > limits.contacts || read > limits.list) process.exitCode = 1
}
