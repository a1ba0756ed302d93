/*
 * npm run tour: opens every page on a phone. `--pictures` keeps a picture of each in .tour/, `--only TEXT` opens
 * some, `--dev` takes the sources as they are, so that a page that somebody else is writing is in nobody's way.
 * `--size 320x640` is another screen, and `--text 130` larger text, as people set it on their phones.
 */
import { parseArgs } from 'node:util'
import { findBrowser } from './browser.mjs'
import { buildApp } from './build.mjs'
import { giveUp, load, prepare } from './prepare.mjs'

const { values } = parseArgs({
  options: {
    pictures: { type: 'boolean' },
    only: { type: 'string' },
    dev: { type: 'boolean' },
    size: { type: 'string' },
    text: { type: 'string' },
  },
})
if (!/^\d+x\d+$/.test(values.size ?? '390x844')) giveUp('--size is a width and a height: 320x640')
if (!/^\d+$/.test(values.text ?? '100')) giveUp('--text is in percent: 130')
prepare()
const browser = findBrowser()
if (!values.dev) await buildApp()
const { tour } = await load('tour/tour.ts')
process.exit((await tour(browser, values)) ? 0 : 1)
