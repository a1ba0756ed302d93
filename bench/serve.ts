import { resolve } from 'node:path'
import { build, preview, type InlineConfig } from 'vite'

/** The app's own build; the bench brings the pages. */
const ours: InlineConfig = { configFile: resolve('vite.config.ts') }

/** Builds the small app in a folder of bench/ and serves it. */
export async function serve(folder: string, config = ours) {
  const place: InlineConfig = {
    ...config,
    root: resolve('bench', folder),
    logLevel: 'error',
    build: { outDir: resolve('.bench', folder), emptyOutDir: true },
  }
  await build(place)
  const server = await preview({ ...place, preview: { port: 0, host: 'localhost' } })
  return { address: server.resolvedUrls?.local[0] ?? '', close: () => server.close() }
}
