import { existsSync, readdirSync } from 'node:fs'
import { chromium, type Browser } from 'playwright-core'

export type Bench = (browser: Browser) => Promise<void>

/** Runs the bench of each folder here, or only of those that are named. */
export async function run(executablePath: string, only: readonly string[]) {
  const folders = readdirSync('bench').filter((name) => existsSync(`bench/${name}/bench.ts`))
  const browser = await chromium.launch({ executablePath })
  for (const name of folders.filter((folder) => !only.length || only.includes(folder))) {
    const { default: bench } = (await import(`./${name}/bench.ts`)) as { default: Bench }
    await bench(browser)
  }
  await browser.close()
}
