/* Tries the app that a phone keeps: without a network, and with a newer build. */
import { findBrowser } from './browser.mjs'
import { buildApp } from './build.mjs'
import { load, prepare } from './prepare.mjs'

prepare()
const browser = findBrowser()
await buildApp()
const { offline } = await load('tour/offline.ts')
process.exit((await offline(browser)) ? 0 : 1)
