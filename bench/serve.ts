import { resolve } from 'node:path'
import { build, preview, type InlineConfig, type Plugin } from 'vite'

/** The app's own build; the bench brings the pages. */
const ours: InlineConfig = { configFile: resolve('vite.config.ts') }

/** All small apps begin with bench/index.html. */
const begin = (folder: string): Plugin => ({
  name: 'bench-folder',
  transformIndexHtml: { order: 'pre', handler: (html) => html.replace('%FOLDER%', folder) },
})

/** Builds the small app in a folder of bench/ and serves it. */
export async function serve(folder: string, config = ours) {
  const place: InlineConfig = {
    ...config,
    plugins: [config.plugins, begin(folder)],
    root: resolve('bench'),
    logLevel: 'error',
    build: { outDir: resolve('.bench', folder), emptyOutDir: true },
  }
  await build(place)
  const server = await preview({ ...place, preview: { port: 0, host: 'localhost' } })
  return { address: server.resolvedUrls?.local[0] ?? '', close: () => server.close() }
}
