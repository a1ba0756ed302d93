import { locate } from '@/components/Qv/Location/locate'
import type { FormLocation } from '@/components/Qv/Location/location'
import { readJson } from '@/platform/pages'
import type { Row } from '@/utils/api/forms'
import { followed, isAttribute, isEmpty, listOf, sameId } from '../fields'
import { lookUp } from '../linked'
import type { Spot } from '../spots'
import type { Layout } from './layout'
import { latestOnly } from '@/composables/latest'

/** Looks up what fields point to, and fills in those that show a part of it. `change` writes like a person would. */
export function linksOf({ all, spotsOf }: Layout, change: (spot: Spot, value: unknown) => void) {
  const attributes = all.filter(isAttribute)
  const begin = latestOnly()

  /** Shows the columns of a record in the fields that follow its owner. */
  function spread(owner: Spot, record: Row = {}) {
    for (const attribute of attributes) {
      if (followed(attribute) !== owner.name) continue
      const value = record[attribute.showField ?? ''] ?? ''
      for (const spot of spotsOf(attribute))
        if (spot.row === owner.row && !sameId(spot.values[spot.name], value)) change(spot, value)
    }
  }

  const links = {
    /** A field points to something else. What was `picked` is known at once; the whole record follows. */
    async link(spot: Spot, picked?: unknown) {
      const isLatest = begin(spot)
      const { field, values, name, around } = spot
      field.reload = undefined
      const texts = listOf(picked).map((row) => (row as Row)[field.relationField ?? ''])
      field.name = texts.filter((text) => !isEmpty(text)).join()
      if (isEmpty(values[name])) return spread(spot)
      if (picked && !field.multiple) spread(spot, picked as Row)
      const asked = lookUp(field, values[name], around.parametersOf(field.templateJson))
      const linked = await asked.catch(() => {
        if (isLatest()) field.reload = () => void links.link(spot)
      })
      if (!linked || !isLatest()) return
      field.name = linked.text
      if (linked.record) spread(spot, linked.record)
    },

    /** A field that begins with the place of the phone. */
    async findPlace(spot: Spot) {
      const isFilled = () => readJson<FormLocation>(String(spot.values[spot.name] ?? ''))?.fullAddress
      if (!spot.field.autoLocation || isFilled()) return
      try {
        const place = await locate(spot.field)
        // Somebody may have been faster by hand.
        if (place && !isFilled()) change(spot, place)
      } catch (reason) {
        console.warn('The place of the phone is unknown:', reason)
        spot.field.failure = '定位失败，请检查网络畅通、定位开启后重试'
      }
    },
  }
  return links
}
