import { latestOnly } from '@/composables/latest'
import { locate } from '@/components/Qv/Location/locate'
import type { FormLocation } from '@/components/Qv/Location/location'
import { whyOf } from '@/functions/modals'
import { NoReply } from '@/platform/network'
import { readJson } from '@/platform/pages'
import type { Row } from '@/utils/api/forms'
import { followed, isAttribute, isEmpty, isRelation, isStored, listOf, sameId } from '../fields'
import { lookUp } from '../linked'
import type { Spot } from '../spots'
import type { Layout } from './layout'

/** Looks up what fields point to, and fills in those that show a part of it. `change` writes like a person would. */
export function linksOf({ all, spotsOf }: Layout, change: (spot: Spot, value: unknown) => void) {
  const attributes = all.filter(isAttribute)
  const relations = all.filter(isRelation)
  const begin = latestOnly()
  const attributesOf = ({ name, row }: Spot) =>
    attributes
      .filter((attribute) => followed(attribute) === name)
      .flatMap((attribute) => row?.spots.get(attribute) ?? spotsOf(attribute))
      .filter((spot) => spot.row === row)

  /** Stored attributes stay as they are: what a record said on that day was agreed on. */
  function fillIn(owner: Spot, record: Row) {
    for (const spot of attributesOf(owner)) {
      const current = spot.values[spot.name]
      const value = record[spot.field.showField ?? ''] ?? ''
      if (!sameId(current, value) && (isEmpty(current) || !isStored(spot.field))) change(spot, value)
    }
  }

  const onTheirWay = new Map<Spot, Promise<void>>()
  const hasPlace = ({ values, name }: Spot) =>
    !!readJson<FormLocation>(String(values[name] ?? ''))?.fullAddress
  /** The record would be saved without what belongs to it. */
  const lacks = (owner: Spot) =>
    owner.field.autoLocation
      ? !hasPlace(owner)
      : attributesOf(owner).some(({ field, values, name }) => isStored(field) && isEmpty(values[name]))

  async function ask(spot: Spot, isLatest: () => boolean) {
    const { field, values, name, around } = spot
    try {
      const linked = await lookUp(field, values[name], around.parametersOf(field.templateJson))
      if (!linked || !isLatest()) return
      field.name = linked.text
      if (linked.record) fillIn(spot, linked.record)
    } catch (failure) {
      if (!isLatest()) return
      if (failure instanceof NoReply) field.reload = () => void links.link(spot)
      else field.failure = whyOf(failure)
    }
  }

  async function search(spot: Spot) {
    try {
      const place = await locate(spot.field)
      // Somebody may have been faster by hand.
      if (place && !hasPlace(spot)) change(spot, place)
    } catch (reason) {
      console.warn('The place of the phone is unknown:', reason)
      spot.field.failure = '定位失败，请检查网络畅通、定位开启后重试'
    }
  }

  async function follow(spot: Spot, answer: Promise<void>) {
    onTheirWay.set(spot, answer)
    await answer
    if (onTheirWay.get(spot) === answer) onTheirWay.delete(spot)
  }

  const links = {
    /** A field points to something. What was `picked` is known at once; the whole record follows. */
    async link(spot: Spot, { picked, isOther }: { picked?: unknown; isOther?: boolean } = {}) {
      const isLatest = begin(spot)
      const { field, values, name } = spot
      Object.assign(field, { reload: undefined, failure: undefined })
      const texts = listOf(picked).map((row) => (row as Row)[field.relationField ?? ''])
      field.name = texts.filter((text) => !isEmpty(text)).join()
      if (isOther)
        for (const attribute of attributesOf(spot))
          if (!isEmpty(attribute.values[attribute.name])) change(attribute, '')
      onTheirWay.delete(spot)
      if (isEmpty(values[name])) return
      if (picked && !field.multiple) fillIn(spot, picked as Row)
      await follow(spot, ask(spot, isLatest))
    },

    /**
     * Waits for stored attributes, and asks again for those that got no answer. Tells whether all are there. It also waits
     * for the place of the phone, and rejects when nobody finds it: the next try goes without.
     */
    async complete() {
      for (const spot of links.incomplete()) void links.link(spot)
      for (;;) {
        const awaited = [...onTheirWay].filter(([spot]) => lacks(spot))
        if (!awaited.length) return !links.incomplete().length
        await Promise.all(awaited.map(([, answer]) => answer))
        const lost = awaited.find(([{ field }]) => field.autoLocation && field.failure)
        if (lost) throw lost[0].field.failure
      }
    },
    /** Fields whose attributes got no answer. */
    incomplete: () => relations.flatMap(spotsOf).filter((spot) => spot.field.reload && lacks(spot)),

    /** A field that begins with the place of the phone. */
    async findPlace(spot: Spot) {
      if (!spot.field.autoLocation || hasPlace(spot)) return
      spot.field.loading = true
      await follow(spot, search(spot))
      spot.field.loading = false
    },
  }
  return links
}
