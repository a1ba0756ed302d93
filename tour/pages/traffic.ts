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
] satisfies Stop[]
