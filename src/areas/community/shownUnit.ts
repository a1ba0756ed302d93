import { shallowReactive, watchEffect } from 'vue'
import { useFresh } from '@/composables/fresh'
import { usePage } from '@/platform/pages'
import type { Place, Unit, UnitForm } from './units'

type Shown = Partial<Pick<Unit, 'name' | 'companyType'>>

/**
 * The company or department that a page is about, and names in its title bar. Its settings lie above the page, and may
 * change it; until the server has told, it is called as before.
 */
export function useShownUnit(known: Shown, { load }: UnitForm, place: Place): Shown {
  const page = usePage()
  const unit = shallowReactive({ ...known })
  const latest = useFresh(() => load?.(place))
  watchEffect(() => {
    const { name, companyType } = latest.value ?? {}
    Object.assign(unit, name && { name }, companyType && { companyType })
    page.bar.titleText = unit.name
  })
  return unit
}
