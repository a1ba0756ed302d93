import { resolve } from 'node:path'
import type { Browser } from 'playwright-core'
import { build, preview, type InlineConfig } from 'vite'
import { slowPhone } from '../stopwatch.ts'

/** More than this, and a list stutters while colleagues write. */
const limit = 4

/** How long a new message takes among 500 conversations and 5,000 messages, up to the ordered rows and counts. */
export default async function messages(browser: Browser) {
  const place: InlineConfig = {
    configFile: resolve('vite.config.ts'),
    root: resolve('bench/messages/app'),
    logLevel: 'error',
    build: { outDir: resolve('.bench/messages'), emptyOutDir: true },
  }
  await build(place)
  const server = await preview({ ...place, preview: { port: 0, host: 'localhost' } })
  const phone = await slowPhone(browser, server.resolvedUrls?.local[0] ?? '')
  await phone.page.waitForFunction('globalThis.receiveFrames')
  const first = await phone.page.evaluate<number>('receiveFrames(1)')
  const usual = await phone.page.evaluate<number>('receiveFrames(200)')
  await phone.close()
  await server.close()
  console.log(
    `A new message: ${usual.toFixed(1)} ms, the first one ${first.toFixed(1)} ms (limit ${limit} ms)`,
  )
  if (usual > limit) process.exitCode = 1
}
