import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

const ours = new Map([
  ['/vant/es/style/base.css', at('../src/styles/vant.css')],
  ['/vant/es/icon/index.css', at('../src/styles/vantIcons.css')],
])

/** The style modules of all parts. Vite can't see them in the templates, and would reload the page for each. */
const styles = () => {
  const home = at('../node_modules/vant/es/')
  const parts = readdirSync(home).filter((part) => existsSync(`${home}${part}/style/index.mjs`))
  return parts.map((part) => `vant/es/${part}/style/index`)
}

/** Dresses the UI kit wherever one of its parts is used: our theme, and our icons in place of its icon font. */
export function vantStyles(): Plugin {
  return {
    name: 'vant-styles',
    enforce: 'pre',
    config: () => ({
      optimizeDeps: { entries: ['index.html', 'src/**/*.vue'], include: ['vant/es', ...styles()] },
    }),
    async resolveId(source, importer, options) {
      if (!importer || !source.endsWith('.css')) return
      const found = await this.resolve(source, importer, { ...options, skipSelf: true })
      const file = found?.id.replace(/\?.*/, '').replaceAll('\\', '/') ?? ''
      return [...ours].find(([theirs]) => file.endsWith(theirs))?.[1]
    },
  }
}
