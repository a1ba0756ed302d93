/*
 * Draws the sample videos anew, after a change to server/site/clips/scenes.ts. Only this needs ffmpeg; the files are
 * kept with the code.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chromium } from 'playwright-core'
import { findBrowser } from './browser.mjs'
import { load, prepare } from './prepare.mjs'

/**
 * A drawing's view of 800 by 450 units, set to this width, is scaled by 640 / 800 = 0.8 and so
 * fills the height of 360 exactly. Change the two sizes together.
 */
const [width, height, rate] = [640, 360, 15]

const file = '-c:v libx264 -profile:v main -crf 27 -movflags +faststart'
/* A fragment for each frame, and every second one that needs no other: there, one clip can take another's place. */
const stream = `-g ${rate} -keyint_min ${rate} -sc_threshold 0 -bf 0 -video_track_timescale 15000
  -movflags +frag_every_frame+empty_moov+default_base_moof+skip_trailer`
const older = `-c:v libx264 -profile:v main -crf 29 ${stream}`
const newer = `-c:v libx265 -tag:v hvc1 -x265-params log-level=error:keyint=${rate}:scenecut=0:bframes=0:open-gop=0 -crf 31 ${stream}`

prepare()
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ viewport: { width, height } })
const { clips, views } = await load('server/site/clips/scenes.ts')

/**
 * Passes `draw` the share of the clip that has gone by, from 0 to just below 1: 6 seconds at 15
 * frames make 90 pictures, and the last one gets 89 / 90.
 */
async function film(name, draw, seconds, how) {
  const settings = `-loglevel error -y -f image2pipe -r ${rate} -c:v mjpeg -i - -pix_fmt yuv420p -preset veryslow
    ${how} -map_metadata -1 server/site/clips/${name}.mp4`
  // The settings are cut at every run of spaces and line breaks, so no name or option may hold a
  // space itself.
  const ffmpeg = spawn('ffmpeg', settings.split(/\s+/), { stdio: ['pipe', 'inherit', 'inherit'] })
  for (let frame = 0; frame < rate * seconds; frame++) {
    const picture = draw(frame / rate / seconds)
    await page.setContent(
      `<style>body { margin: 0 }</style><svg viewBox="0 90 800 450" width="${width}">${picture}</svg>`,
    )
    ffmpeg.stdin.write(await page.screenshot({ type: 'jpeg', quality: 95 }))
  }
  ffmpeg.stdin.end()
  // ffmpeg can finish the file only once its input has ended, so the end comes before this wait.
  await once(ffmpeg, 'close')
}

const only = process.argv.slice(2)
/**
 * Without names on the command line everything is drawn. The views go by their folder too, as in
 * `live/materials`.
 */
const wanted = (name) => !only.length || only.includes(name)
for (const [name, draw] of Object.entries(clips)) if (wanted(name)) await film(name, draw, 6, file)
for (const [name, draw] of Object.entries(views))
  if (wanted(`live/${name}`)) await film(`live/${name}`, draw, 12, older)
if (wanted('live/newer')) await film('live/newer', views.materials, 12, newer)
await browser.close()
