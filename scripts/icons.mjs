/* Draws the icons of the installed app from its logo, after a change to that. The files are kept with the code. */
import { readFileSync } from 'node:fs'
import { chromium } from 'playwright-core'
import { findBrowser } from './browser.mjs'
import { prepare } from './prepare.mjs'

prepare()
const logo = readFileSync('public/static/logo.svg', 'utf8')
/** Some phones cut the icon into a shape of their own, and an iPhone paints clear corners black. */
const square = logo.replace(/ rx="\d+"/, '')

const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage()

async function draw(name, picture, size) {
  await page.setViewportSize({ width: size, height: size })
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${picture}`)
  await page.screenshot({ path: `public/static/icon/app-${name}.png`, omitBackground: true })
}

await draw('192', logo, 192)
await draw('512', logo, 512)
await draw('maskable', square, 512)
await draw('iphone', square, 180)
await browser.close()
