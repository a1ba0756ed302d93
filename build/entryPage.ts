import type { HtmlTagDescriptor, Plugin } from 'vite'
import { pageTable } from '../src/pageTable.ts'

const entry = pageTable.find(({ meta }) => meta.isEntry)?.path ?? ''

/** Lets the browser fetch the first page's code beside the app's own, not after it: a slow network asks once. */
export function entryPage(): Plugin {
  return {
    name: 'entry-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {}, chunk: app }) {
        const files = new Set<string>()
        const add = (name: string) => {
          const file = bundle[name]
          if (files.has(name) || name === app?.fileName || file?.type !== 'chunk') return
          files.add(name)
          file.viteMetadata?.importedCss.forEach((css) => files.add(css))
          file.imports.forEach(add)
        }
        const page = Object.values(bundle).find(
          (file) => file.type === 'chunk' && file.facadeModuleId?.endsWith(`/src/${entry}.vue`),
        )
        if (page) add(page.fileName)
        return [...files].map((file): HtmlTagDescriptor => {
          const rel = file.endsWith('.css') ? 'stylesheet' : 'modulepreload'
          return { tag: 'link', attrs: { rel, crossorigin: true, href: `/${file}` }, injectTo: 'head' }
        })
      },
    },
  }
}
