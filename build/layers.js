import { readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const home = fileURLToPath(new URL('../src/', import.meta.url))

/** From the ground up. A file imports from its own row and those above it here. */
const layers = [
  ['settings', 'operator', 'static', 'styles'],
  ['platform'],
  ['functions', 'session'],
  ['utils', 'common', 'globalData', 'start'],
  ['store'],
  ['services', 'composables', 'mixins'],
  ['components'],
  ['subsystems'],
  ['areas'],
  ['pages', 'pages_examine'],
]
const levelOf = (file) => {
  const [folder] = file.split(/[/\\.]/)
  return layers.findIndex((names) => names.includes(folder))
}

const pages = new Set(
  readFileSync(join(home, 'pageTable.ts'), 'utf8')
    .match(/'(pages|pages_examine)\/[^']+'/g)
    .map((path) => `${path.slice(1, -1)}.vue`),
)

/** Where an import lies in src/, if it does. */
function placeOf(source, importer) {
  if (source.startsWith('@/')) return source.slice(2)
  return source.startsWith('.') ? relative(home, join(dirname(importer), source)).replaceAll('\\', '/') : ''
}

/** Nothing imports upwards, and no page imports another page. */
const downwards = {
  meta: { type: 'problem', schema: [] },
  create({ filename, report }) {
    const file = relative(home, filename).replaceAll('\\', '/')
    const level = levelOf(file)
    if (level < 0 || file.includes('.test.')) return {}
    const check = ({ source: node }) => {
      if (typeof node?.value !== 'string') return
      const target = placeOf(node.value, filename)
      const above = levelOf(target) > level
      if (above) report({ node, message: `${file.split('/')[0]} lies below ${target.split('/')[0]}.` })
      else if (pages.has(target)) report({ node, message: 'What pages share lies in areas/ or components/.' })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}

export const layerRules = { rules: { downwards } }
