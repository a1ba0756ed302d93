import { refuse } from './answers.ts'
import { modulesIn } from './modules.ts'
import { people, personOf } from './site/people.ts'

export interface Field {
  name: string
  label: string
  value?: string
  /** The values to choose from, with their texts; without them it is a text to write. */
  options?: readonly (readonly [value: string, text: string])[]
}

/** Somebody to choose. */
export const personField = (name: string, label: string, value?: string): Field => ({
  name,
  label,
  value,
  options: people.map((one) => [one.id, one.name] as const),
})

export const foundPerson = (id: unknown) => personOf(id) ?? refuse('没有这个人')

export interface Row {
  text: string
  about?: string
  /** What the row's button says; it acts with `{ row }`. */
  button?: string
  row?: string
  href?: string
}

/** The browser keeps this and opens the app with it. */
export class OpenApp {
  constructor(readonly storage: Record<string, unknown>) {}
}

/** Something that a person can see or do on the site's own page, /sample. */
export interface Control {
  title: string
  about?: string
  fields?: () => readonly Field[]
  button?: string
  /** What stands now; the page asks again every few seconds. */
  rows?: () => readonly Row[]
  /** Does it, and says in a few words what happened. `refuse()` says why not. */
  act?: (filled: Record<string, string>) => string | OpenApp | Promise<string>
}

/** Each file in controls/ brings those of one subsystem. */
async function findControls(): Promise<Map<string, Control>> {
  const found = new Map<string, Control>()
  for (const [name, { default: controls }] of await modulesIn<{ default: Control[] }>('controls')) {
    controls.forEach((control, at) => found.set(`${name}-${at + 1}`, control))
  }
  return found
}

let controls: Promise<Map<string, Control>> | undefined
export const allControls = () => (controls ??= findControls())
