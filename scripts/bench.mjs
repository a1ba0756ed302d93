/* npm run bench: how fast the app is on a slow phone. `npm run bench pages` runs one folder of bench/. */
import { findBrowser } from './browser.mjs'
import { buildApp } from './build.mjs'
import { load, prepare } from './prepare.mjs'

prepare()
const browser = findBrowser()
await buildApp()
const { run } = await load('bench/run.ts')
await run(browser, process.argv.slice(2))
