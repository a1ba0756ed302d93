import { readFileSync } from 'node:fs'
import type { HtmlTagDescriptor, Plugin } from 'vite'
import { pageTable } from '../src/pageTable.ts'

const entry = pageTable.find(({ meta }) => meta.isEntry)?.path ?? ''

const logo = '/static/logo.svg'

/** Styles hold back what stands after them, so they follow the sign that the app is coming, which needs no other file. */
function showAtOnce(html: string): string {
  const styles = html.match(/ *<link rel="stylesheet"[^>]*>\n/g) ?? []
  const picture = encodeURIComponent(readFileSync(`public${logo}`, 'utf8'))
  return styles
    .reduce((rest, style) => rest.replace(style, ''), html)
    .replace(`src="${logo}"`, `src="data:image/svg+xml,${picture}"`)
    .replace('  </body>', `${styles.join('')}  </body>`)
}

const intoHead = 'document.head.appendChild(link)'

/**
 * Lets the browser fetch the first page's code beside the app's own, not after it: a slow network asks once.
 *
 * All styles stand at the end of the page, each after those of what its file imports. That is their order while the
 * app is developed, too; in the head, what loads later would lose every tie with what the app starts with.
 */
export function entryPage(): Plugin {
  let placed = false
  return {
    name: 'entry-page',
    apply: 'build',
    transform: {
      filter: { id: /vite\/preload-helper/ },
      handler(code) {
        placed = code.includes(intoHead)
        return code.replace(intoHead, 'document.body.appendChild(link)')
      },
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, chunk: app }) {
        if (!placed) throw new Error('Vite puts the styles of pages somewhere else now: see above.')
        const files = new Set<string>()
        const add = (name: string) => {
          const file = bundle[name]
          if (files.has(name) || name === app?.fileName || file?.type !== 'chunk') return
          files.add(name)
          file.imports.forEach(add)
          file.viteMetadata?.importedCss.forEach((css) => files.add(css))
        }
        const page = Object.values(bundle).find(
          (file) => file.type === 'chunk' && file.facadeModuleId?.endsWith(`/src/${entry}.vue`),
        )
        if (page) add(page.fileName)
        const tags = [...files].map((file): HtmlTagDescriptor => {
          const isStyle = file.endsWith('.css')
          return {
            tag: 'link',
            attrs: { rel: isStyle ? 'stylesheet' : 'modulepreload', crossorigin: true, href: `/${file}` },
            injectTo: isStyle ? 'body' : 'head',
          }
        })
        return { html: showAtOnce(html), tags }
      },
    },
  }
}
