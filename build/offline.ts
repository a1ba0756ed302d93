import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

/** Browsers that run the app take only the newest of these kinds of fonts. */
const unused = /\.(woff|ttf)$/
const text = /\.(js|css|svg|html)$/
const small = 20_000

type Files = Map<string, string | Uint8Array>

function filesIn(folder: string): Files {
  // The small apps of the benches have none.
  if (!existsSync(folder)) return new Map()
  const entries = readdirSync(folder, { recursive: true, withFileTypes: true }).filter((one) => one.isFile())
  return new Map(
    entries.map(({ parentPath, name }) => {
      const file = join(parentPath, name)
      return [file.slice(folder.length).replaceAll('\\', '/'), readFileSync(file)]
    }),
  )
}

/** Builds the worker that keeps the app on the phone, and tells it what the app consists of. */
export function offline(): Plugin {
  let publicFolder = ''
  return {
    name: 'offline',
    apply: 'build',
    configResolved: (config) => void (publicFolder = config.publicDir),
    buildStart() {
      const id = join(import.meta.dirname, '../src/platform/offline/worker.ts')
      this.emitFile({ type: 'chunk', id, fileName: 'sw.js' })
    },
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const worker = bundle['sw.js']
        if (worker?.type !== 'chunk') return
        const files = filesIn(publicFolder)
        for (const [name, file] of Object.entries(bundle)) {
          const isPage = name === 'index.html'
          if (file !== worker && !unused.test(name))
            files.set(isPage ? '/' : `/${name}`, file.type === 'chunk' ? file.code : file.source)
        }
        const together = [...files].filter(
          ([name, { length }]) => name === '/' || (text.test(name) && length < small),
        )
        for (const [name] of together) files.delete(name)

        const source = JSON.stringify(
          Object.fromEntries(together.map(([name, content]) => [name, content.toString()])),
        )
        const hash = createHash('sha256').update(source).digest('base64url').slice(0, 8)
        const fileName = `assets/small-${hash}.json`
        this.emitFile({ type: 'asset', fileName, source })
        const build = { made: new Date().toISOString(), large: [...files.keys()], small: `/${fileName}` }
        worker.code = `const BUILD=${JSON.stringify(build)};${worker.code}`
      },
    },
  }
}
