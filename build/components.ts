import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const home = fileURLToPath(new URL('../src/components/', import.meta.url))
const plain = (name: string) => name.replaceAll('-', '').toLowerCase()

/**
 * A tag that no one imported finds its component by name: <Loading> and <TimeRange> in the folder of that name
 * under components (timeRange), <QvLocation> in components/Qv/Location.
 */
export function sharedComponent(tag: string): string | undefined {
  const [place, name] = /^Qv[A-Z]/.test(tag) ? ['Qv/', tag.slice(2)] : ['', tag]
  if (!existsSync(home + place)) return undefined
  const folder = readdirSync(home + place).find((entry) => plain(entry) === plain(name))
  const file = `${place}${folder}/index.vue`
  return folder && existsSync(home + file) ? `@/components/${file}` : undefined
}
