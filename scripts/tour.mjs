/*
 * npm run tour: opens every page on a phone. `--pictures` keeps a picture of each in .tour/, `--only TEXT` opens
 * some, `--dev` takes the sources as they are, so that a page that somebody else is writing is in nobody's way.
 */
import { parseArgs } from 'node:util'
import { findBrowser } from './browser.mjs'
import { buildApp } from './build.mjs'
import { load, prepare } from './prepare.mjs'

const { values } = parseArgs({
  options: { pictures: { type: 'boolean' }, only: { type: 'string' }, dev: { type: 'boolean' } },
})
prepare()
const browser = findBrowser()
if (!values.dev) await buildApp()
const { tour } = await load('tour/tour.ts')
process.exit((await tour(browser, values)) ? 0 : 1)
