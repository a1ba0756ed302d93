import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'

const home = join(dirname(createRequire(import.meta.url).resolve('remixicon/package.json')), 'icons')

let files: Map<string, string> | undefined

/** A tag's name keeps no hyphen before a digit: <i-ri-user-3-line> asks for `user3-line`. */
const asTag = (name: string) => name.replace(/-(?=\d)/g, '')

/** The Remix icons by name (`add-line`). Only the ones a template names end up in the app. */
export function remixIcon(name: string): string | undefined {
  files ??= new Map(
    readdirSync(home, { recursive: true, encoding: 'utf8' })
      .filter((file) => file.endsWith('.svg'))
      .map((file) => [asTag(file.replace(/^.*[\\/]|\.svg$/g, '')), join(home, file)]),
  )
  const file = files.get(asTag(name))
  return file && readFileSync(file, 'utf8')
}
