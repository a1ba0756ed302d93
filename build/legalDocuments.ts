import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { nameOperator } from '../src/operator.ts'

const style = `
      body { max-width: 720px; margin: 0 auto; padding: 16px; font: 16px/1.75 system-ui, sans-serif; color: #17202c; overflow-wrap: anywhere }
      h1 { font-size: 22px; text-align: center }
      h2 { font-size: 18px }
      h3 { font-size: 16px }
      table { width: 100%; border-collapse: collapse; font-size: 12px }
      th, td { padding: 6px 4px; border: 1px solid #c3cbd6 }
      a { color: #1c6fdc }
      .sensitive { color: #d92d32 }`

/** Nothing is dialled or opened before a tap. */
const script = `
      const go = (address) => window.open(address, '_blank', 'noopener')
      const makePhoneCall = (number) => { location.href = 'tel:' + number }
      const taps = { myDiv: makePhoneCall, myDiv1: makePhoneCall, myDiv2: makePhoneCall, myDiv3: go, myDiv4: go }
      for (const [id, act] of Object.entries(taps)) {
        const element = document.getElementById(id)
        element.addEventListener('click', (event) => {
          event.preventDefault()
          act(element.textContent)
        })
      }`

const documents = {
  'static/htmls/androidPrivacy.html': { title: '隐私协议', text: 'privacy', script },
  'static/htmls/web.html': { title: '用户协议', text: 'agreement', script: '' },
}

/** Gives the app's legal texts as web documents too, which open without the app. */
export function legalDocuments(): Plugin {
  let env: Record<string, string>
  const write = ({ title, text, script }: (typeof documents)[keyof typeof documents]) => {
    const source = readFileSync(new URL(`../src/pages/Settings/legal/${text}.html`, import.meta.url), 'utf8')
    return `<!doctype html>
<html lang="zh-CN">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${title}</title>
    <style>${style}
    </style>
  </head>
  <body>
${nameOperator(source, env)}${script && `<script>${script}\n    </script>\n`}  </body>
</html>
`
  }
  return {
    name: 'legal-documents',
    configResolved: (config) => void (env = config.env),
    generateBundle() {
      for (const [fileName, document] of Object.entries(documents)) {
        this.emitFile({ type: 'asset', fileName, source: write(document) })
      }
    },
    configureServer(server) {
      for (const [fileName, document] of Object.entries(documents)) {
        server.middlewares.use(`/${fileName}`, (_request, response) => {
          response.setHeader('content-type', 'text/html; charset=utf-8')
          response.end(write(document))
        })
      }
    },
  }
}
