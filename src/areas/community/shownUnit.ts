import { shallowReactive, watchEffect } from 'vue'
import { offer, usePage } from '@/platform/pages'
import type { Unit } from './units'

type Shown = Partial<Pick<Unit, 'name' | 'companyType'>>

/** The company or department that a page is about, and names in its title bar, also after its settings changed it. */
export function useShownUnit(known: Shown): Shown {
  const page = usePage()
  const unit = shallowReactive({ ...known })
  watchEffect(() => (page.bar.titleText = unit.name))
  offer('unitChanged', ({ name, companyType }: Unit) =>
    Object.assign(unit, { name, companyType: companyType || unit.companyType }),
  )
  return unit
}
