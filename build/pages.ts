import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import type { Plugin } from 'vite'
import { pageTable } from '../src/pageTable.ts'

/** What the app starts with holds the first page alone: hundreds of names would keep people waiting. */
const modules = { 'virtual:firstPage': true, 'virtual:pages': false }

/**
 * Gives the app a loader for every page of the page table whose file exists. A page's code is loaded
 * when the page opens; a page that is not built yet has no loader.
 */
export function pageLoaders(): Plugin {
  let root = ''
  const fileOf = (path: string) => `/src/${path}.vue`
  const built = (first: boolean) =>
    pageTable
      .filter(({ meta, path }) => !!meta.isEntry === first && existsSync(resolve(root, `.${fileOf(path)}`)))
      .map(({ path }) => path)
  return {
    name: 'page-loaders',
    configResolved(config) {
      root = config.root
    },
    resolveId: (id) => (id in modules ? `\0${id}` : undefined),
    load(id) {
      const first = modules[id.slice(1) as keyof typeof modules]
      if (first === undefined) return
      const rows = built(first).map(
        (path) => `${JSON.stringify(path)}: () => import(${JSON.stringify(fileOf(path))}),`,
      )
      return `export default {\n${rows.join('\n')}\n}`
    },
    configureServer(server) {
      const refresh = (file: string) => {
        if (!/\/src\/pages.*\.vue$/.test(file)) return
        const module = server.moduleGraph.getModuleById('\0virtual:pages')
        if (module) server.moduleGraph.invalidateModule(module)
      }
      server.watcher.on('add', refresh).on('unlink', refresh)
    },
  }
}
