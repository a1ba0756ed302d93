/*
 * Lists the tour's stops for signing in, registering and the settings. Signing in and registering
 * both bring up the sliding captcha, so they share `passCaptcha`, which runs right after the click
 * that opens the dialog and before the wait for the text that follows success. Stops without steps
 * give just a path, at times with a query or nobody signed in.
 */
import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

/** Drags the piece into its gap. The piece is cut from the picture where the gap is. */
async function passCaptcha(phone: Page) {
  const captcha = phone.getByRole('dialog', { name: '滑动校验' })
  const piece = await captcha.locator('.piece img').getAttribute('src')
  // The piece is an SVG in a data address: what follows the comma is Base64. The first number of
  // its viewBox is how far from the left it was cut, so `viewBox="120 40 …` gives a gap of 120.
  const svg = Buffer.from(piece?.split(',')[1] ?? '', 'base64').toString()
  const gap = Number(/viewBox="(\d+) /.exec(svg)?.[1])
  // Once it has come, and taps no longer rest.
  await captcha.getByRole('slider').tap({ trial: true })
  const picture = await captcha.locator('.area').boundingBox()
  const thumb = await captcha.getByRole('slider').boundingBox()
  if (!picture || !thumb) throw new Error('The captcha is not on the screen')
  const [x, y] = [thumb.x + thumb.width / 2, thumb.y + thumb.height / 2]
  await phone.mouse.move(x, y)
  await phone.mouse.down()
  // The gap counts in a picture 310 wide and is scaled to the width on the screen: 120 on a
  // picture 155 pixels wide moves the thumb by 60. Five steps send moves in between instead of one
  // jump.
  await phone.mouse.move(x + (gap / 310) * picture.width, y, { steps: 5 })
  await phone.mouse.up()
}

export default [
  {
    path: 'pages/logon/index',
    as: 'nobody',
    about: 'sign in',
    steps: async (phone) => {
      const page = top(phone)
      await page.getByLabel('手机号').first().fill('15400000002')
      await page.getByLabel('密码', { exact: true }).fill('kestrova1')
      await page.getByRole('checkbox').click()
      await page.getByRole('button', { name: '登录', exact: true }).first().click()
      await passCaptcha(phone)
      await phone.getByText('登录成功').waitFor()
    },
  },
  {
    path: 'pages/logon/index',
    as: 'nobody',
    about: 'register',
    steps: async (phone) => {
      const page = top(phone)
      await page.getByText('去注册').click()
      await page.getByLabel('手机号').fill('15400008888')
      await page.getByRole('button', { name: '获取验证码' }).click()
      await passCaptcha(phone)
      await page.getByText('重新发送').waitFor()
    },
  },
  { path: 'pages/logon/Loginx/Loginx', as: 'nobody' },
  { path: 'pages/logon/register/register', as: 'nobody' },
  { path: 'pages/logon/password/password', as: 'nobody' },
  { path: 'pages/Settings/Settings', query: { mobile: '15400000001' } },
  { path: 'pages/Settings/off' },
  { path: 'pages/Settings/CancelAccount' },
  { path: 'pages/Settings/word', query: { mobile: '15400000001' } },
  { path: 'pages/Settings/Agreement', as: 'nobody' },
  { path: 'pages/Settings/web', as: 'nobody' },
  { path: 'pages/Settings/new' },
  { path: 'pages/Settings/file', query: { url: 'ftp://files.example' } },
] satisfies Stop[]
