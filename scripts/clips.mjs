/*
 * Draws the sample videos anew, after a change to server/site/clips/scenes.ts. Only this needs ffmpeg; the files are
 * kept with the code.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chromium } from 'playwright-core'
import { findBrowser } from './browser.mjs'
import { load, prepare } from './prepare.mjs'

const [width, height, rate, seconds] = [640, 360, 15, 6]

prepare()
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ viewport: { width, height } })
const { clips } = await load('server/site/clips/scenes.ts')

for (const [name, draw] of Object.entries(clips)) {
  const how = `-y -f image2pipe -r ${rate} -c:v mjpeg -i - -c:v libx264 -profile:v main -pix_fmt yuv420p -crf 27
    -preset veryslow -movflags +faststart -map_metadata -1 server/site/clips/${name}.mp4`
  const ffmpeg = spawn('ffmpeg', ['-loglevel', 'error', ...how.split(/\s+/)], {
    stdio: ['pipe', 'inherit', 'inherit'],
  })
  for (let frame = 0; frame < rate * seconds; frame++) {
    const picture = draw(frame / rate / seconds)
    await page.setContent(
      `<style>body { margin: 0 }</style><svg viewBox="0 90 800 450" width="${width}">${picture}</svg>`,
    )
    ffmpeg.stdin.write(await page.screenshot({ type: 'jpeg', quality: 95 }))
  }
  ffmpeg.stdin.end()
  await once(ffmpeg, 'close')
}
await browser.close()
