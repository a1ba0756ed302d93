import { kindOf } from '@/components/Qv/kinds'
import type { FormField } from '@/utils/api/formConf'
import { emptyOf, followsPeople, fullName, hasOptions, isEmpty, listOf, sourcesOf } from '../fields'
import { limitsOf } from '../limits'
import { loadsOptions, optionLoader } from '../options'
import type { Spot } from '../spots'
import type { Layout } from './layout'
import { latestOnly } from '@/composables/latest'

/** Keeps fields in step with those that they depend on. */
export function dependentsOf({ all, valueAt, spotsOf }: Layout, put: (spot: Spot, empty: '' | []) => void) {
  const load = optionLoader()
  const begin = latestOnly()
  const dependents = new Map<string, FormField[]>()
  for (const field of all)
    for (const source of sourcesOf(field)) dependents.set(source, [...(dependents.get(source) ?? []), field])

  async function loadOptions(spot: Spot, anew: boolean) {
    const { field, around } = spot
    const isLatest = begin(spot)
    Object.assign(field, { options: [], loading: true, reload: undefined })
    const parameters = around.parametersOf(field.__config__.templateJson)
    const options = await load(field, parameters, anew).catch(() => undefined)
    if (!isLatest()) return
    const reload = options ? undefined : () => void loadOptions(spot, false)
    Object.assign(field, { options: options ?? [], loading: false, reload })
  }

  /** What a field takes from others beside its value: options, people, limits. */
  function refresh(spot: Spot, anew = false) {
    const { field, row } = spot
    const read = (name: string) => valueAt(name, row)
    if (followsPeople(field)) field.ableRelationIds = listOf(read(field.relationField!))
    else if (kindOf(field).isMoment) field.limits = () => limitsOf(field, Date.now(), read)
    else if (hasOptions(field) && loadsOptions(field)) void loadOptions(spot, anew)
  }

  /** Empties what depends on a changed field, and what depends on that. */
  function follow(source: Spot) {
    for (const dependent of dependents.get(fullName(source.field)) ?? []) {
      for (const target of spotsOf(dependent)) {
        if (source.row && target.row !== source.row) continue
        if (!isEmpty(target.values[target.name])) {
          put(target, emptyOf(target.field))
          if (target.row === source.row) follow(target)
        }
        refresh(target, true)
      }
    }
  }
  return { refresh, follow }
}
