import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const home = fileURLToPath(new URL('../src/components/', import.meta.url))
const tagsFile = `${home}tags.d.ts`

const foldersIn = (place: string) =>
  readdirSync(place, { withFileTypes: true }).flatMap((entry) => (entry.isDirectory() ? entry.name : []))

/** Fields of forms carry their group's name in their tag: components/Qv/Location is <QvLocation>. */
const prefixOf = (group: string) => (group === 'Qv' ? group : '')

/** Every shared component by its tag: <Loading> is the folder of that name in any group, <TimeRange> is timeRange. */
function findComponents(): Map<string, string> {
  const found = new Map<string, string>()
  for (const group of foldersIn(home)) {
    for (const name of foldersIn(home + group)) {
      const file = `${group}/${name}/index.vue`
      if (!existsSync(home + file)) continue
      const tag = prefixOf(group) + name.charAt(0).toUpperCase() + name.slice(1)
      const other = found.get(tag)
      if (other) throw new Error(`<${tag}> could be ${other} or ${file}: one of them needs another name.`)
      found.set(tag, file)
    }
  }
  return found
}

/** A tag that no one imported finds its component by name, in whichever group it lies. */
export function sharedComponent(tag: string): string | undefined {
  const file = findComponents().get(tag)
  return file && `@/components/${file}`
}

/** `v-picture` needs no import either. */
export const sharedDirective = {
  type: 'directive' as const,
  resolve: (name: string) =>
    name === 'Picture' ? { name: 'vPicture', from: '@/platform/resting/picture' } : undefined,
}

/** Tells the type check what each tag is: it refuses one that it doesn't find. */
export function writeTags() {
  const rows = [...findComponents()]
    .sort()
    .map(([tag, file]) => `    ${tag}: typeof import('./${file}').default`)
  const text = `// Made by build/components.ts: the types of all components that a template names without an import.
import type { FunctionalComponent, SVGAttributes } from 'vue'
import type {} from 'vant'

declare module 'vue' {
  interface GlobalComponents {
    /** The Remix icons: <i-ri-add-line />. */
    [icon: \`IRi\${string}\`]: FunctionalComponent<SVGAttributes>
${rows.join('\n')}
  }
  interface GlobalDirectives {
    vPicture: typeof import('../platform/resting/picture').vPicture
  }
}
`
  if (!existsSync(tagsFile) || readFileSync(tagsFile, 'utf8') !== text) writeFileSync(tagsFile, text)
}

/** Keeps the types of the tags up to date while somebody works. */
export const componentTags = (): Plugin => ({
  name: 'component-tags',
  buildStart: writeTags,
  configureServer({ watcher }) {
    const refresh = (file: string) =>
      void (file.startsWith(home) && file.endsWith('index.vue') && writeTags())
    watcher.on('add', refresh).on('unlink', refresh)
  },
})

if (process.argv[1] === fileURLToPath(import.meta.url)) writeTags()
