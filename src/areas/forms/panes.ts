import type { FormField } from '@/utils/api/formConf'
import { onPhone } from './fields'

/** The panes of tabs, steps or panels that show on the phone. */
export const panesOf = ({ __config__: { children = [] } }: FormField) => children.filter(onPhone)

/** Designs name some panes by numbers. */
export const nameOfPane = ({ name }: FormField, index: number) => String(name ?? index)

/** The open pane of tabs by its name; the first one where the design names none of them. */
export function openTabOf(field: FormField): string {
  const names = panesOf(field).map(nameOfPane)
  return names.find((name) => name === String(field.__config__.active)) ?? names[0] ?? ''
}

export const openStepOf = ({ __config__: { active } }: FormField) => Number(active) || 0

export function openPanelsOf({ __config__: { active } }: FormField): string[] {
  return [active ?? []].flat().map(String).filter(Boolean)
}

/** Opens the panes around a field. Tells whether it is among these fields at all. */
export function reveal(fields: readonly FormField[], holds: (field: FormField) => boolean): boolean {
  return fields.some((field) => {
    if (holds(field)) return true
    const panes = panesOf(field)
    const kind = field.__config__.qvKey
    if (!['tab', 'steps', 'collapse'].includes(kind)) return reveal(panes, holds)
    const at = panes.findIndex((pane) => reveal(panesOf(pane), holds))
    const pane = panes[at]
    if (!pane) return false
    const name = nameOfPane(pane, at)
    if (kind === 'collapse') field.__config__.active = [...(field.accordion ? [] : openPanelsOf(field)), name]
    else field.__config__.active = kind === 'steps' ? at : name
    return true
  })
}
