import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import type { Plugin } from 'vite'
import { pageTable } from '../src/pageTable.ts'

const name = 'virtual:pages'

/**
 * Gives the app a loader for every page of the page table whose file exists. A page's code is loaded
 * when the page opens; a page that is not built yet has no loader.
 */
export function pageLoaders(): Plugin {
  let root = ''
  const fileOf = (path: string) => `/src/${path}.vue`
  const built = () =>
    pageTable.map((row) => row.path).filter((path) => existsSync(resolve(root, `.${fileOf(path)}`)))
  return {
    name: 'page-loaders',
    configResolved(config) {
      root = config.root
    },
    resolveId: (id) => (id === name ? `\0${name}` : undefined),
    load(id) {
      if (id !== `\0${name}`) return
      const rows = built().map(
        (path) => `${JSON.stringify(path)}: () => import(${JSON.stringify(fileOf(path))}),`,
      )
      return `export default {\n${rows.join('\n')}\n}`
    },
    configureServer(server) {
      const refresh = (file: string) => {
        if (!/\/src\/pages.*\.vue$/.test(file)) return
        const module = server.moduleGraph.getModuleById(`\0${name}`)
        if (module) server.moduleGraph.invalidateModule(module)
      }
      server.watcher.on('add', refresh).on('unlink', refresh)
    },
  }
}
