import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

/** The widths of bars and gaps for 96385074, as on small goods. */
const bars = '1113112111414111213111111231321113121132111'

/** A photo of a barcode. */
const barcode = (phone: Page) =>
  phone.evaluate((widths) => {
    const canvas = document.createElement('canvas')
    ;[canvas.width, canvas.height] = [400, 200]
    const context = canvas.getContext('2d')!
    context.fillStyle = '#fff'
    context.fillRect(0, 0, 400, 200)
    context.fillStyle = '#000'
    let x = 60
    ;[...widths].forEach((width, at) => {
      if (at % 2 === 0) context.fillRect(x, 20, Number(width) * 4, 160)
      x += Number(width) * 4
    })
    return canvas.toDataURL().split(',')[1]!
  }, bars)

export default [
  {
    path: 'pages/internetTraffic/EVPI',
    steps: async (phone) => {
      const buffer = Buffer.from(await barcode(phone), 'base64')
      await top(phone).getByText('重新扫描').click()
      const chooser = phone.waitForEvent('filechooser')
      await phone.getByRole('button', { name: '相册' }).click()
      await (await chooser).setFiles({ name: 'card.png', mimeType: 'image/png', buffer })
      await phone.waitForFunction(() => document.querySelector('input')?.value === '96385074')
    },
  },
  { path: 'pages/internetTraffic/unbound' },
  { path: 'pages/internetTraffic/unbound', as: 'worker', about: 'without a card' },
  { path: 'pages/internetTraffic/unbound', as: 'clerk', about: 'with one that has expired' },
  { path: 'pages/internetTraffic/Details' },
  {
    path: 'pages/internetTraffic/unbound',
    as: 'visitor',
    about: 'a scanned card is bound and given back',
    steps: async (phone) => {
      const person = { name: '访客', idCardNo: '990106199001010011', nation: '汉族', gender: 1 }
      const dataItem = JSON.stringify({ ...person, cardNumber: '8986040000000000104' })
      await phone.evaluate((query) => {
        const hash = `#/pages/internetTraffic/Details?value=1&dataItem=${query}`
        // No link leads there.
        localStorage.setItem('noticed', JSON.stringify([hash]))
        location.hash = hash
      }, encodeURIComponent(dataItem))
      await top(phone).getByText('提交信息').click()
      await phone.getByText('绑定成功').waitFor()
      await top(phone).getByText('卡片详情').click()
      await top(phone).getByText('解除绑定').click()
      await top(phone).getByPlaceholder('请输入解绑原因').fill('不再需要')
      await top(phone).getByText('提交', { exact: true }).click()
      await top(phone).getByText('立即绑卡').waitFor()
    },
  },
  { path: 'pages/internetTraffic/CardDetails' },
  { path: 'pages/internetTraffic/lift', query: { data: { cardNumber: '1' } } },
  {
    path: 'pages/internetTraffic/allOrders',
    about: 'an order gets its address',
    steps: async (phone) => {
      await top(phone).getByText('待提交').click()
      const row = (name: string) => top(phone).locator('.form-row', { hasText: name })
      await row('姓名').locator('input, textarea').fill('周建国')
      await row('手机号').locator('input').fill('15400000001')
      await row('详细地址').locator('input, textarea').fill('梧桐路18号')
      await row('地区').locator('.choice-box').click()
      for (const name of ['浙江省', '杭州市', '西湖区'])
        await phone.getByText(name, { exact: true }).last().click()
      await top(phone).getByText('提交信息').click()
      await phone.getByText('知道了').click()
      await top(phone).getByText('待发货').first().waitFor()
    },
  },
  { path: 'pages/internetTraffic/allOrders' },
  { path: 'pages/internetTraffic/viewInformation', query: { receiptId: 'r1' } },
  { path: 'pages/internetTraffic/viewInformation', query: { receiptId: 'r3' }, about: 'before the shipment' },
  { path: 'pages/internetTraffic/binding', query: { id: 'c1', adWatchId: '' } },
  { path: 'pages/internetTraffic/FaceAuthentication' },
  ...['rewarded', 'csj-ad', 'baidu-ad', 'GDT-ad'].map((page) => ({ path: `pages/internetTraffic/${page}` })),
] satisfies Stop[]
