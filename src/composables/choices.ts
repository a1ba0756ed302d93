import { watch } from 'vue'
import { useLatest, type Answer, type Latest } from './latest'

const isChosen = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : value !== undefined && value !== null && value !== ''

/**
 * Fields of a form whose options depend on what was chosen in the fields before them:
 *
 *     const options = useChoices(form, {
 *       company: companies,
 *       course: () => coursesOf(form.company),
 *       day: () => daysOf(form.course),
 *     })
 *
 * What a field may be is asked for once all before it are chosen; `<SelectBox :options="options.day">` shows it. A
 * change empties all below it at once, so that the form never holds what doesn't belong together. A record is laid
 * over the form from the top down.
 */
export function useChoices<F extends object, C extends { [K in keyof F]?: () => unknown }>(
  form: F,
  calls: C,
): { [K in keyof C]: Latest<Answer<Awaited<ReturnType<NonNullable<C[K]>>>>> } {
  const fields = Object.keys(calls) as (keyof F & keyof C)[]
  const entries = fields.map((field, place) => {
    const above = fields.slice(0, place)
    watch(
      () => form[field],
      () => {
        for (const below of fields.slice(place + 1)) {
          const value: unknown = form[below]
          Object.assign(form, {
            [below]: Array.isArray(value) ? [] : typeof value === 'string' ? '' : undefined,
          })
        }
      },
      // At once: a form that is sent in the same moment must fit together.
      { flush: 'sync' },
    )
    const ask = () => (above.every((one) => isChosen(form[one])) ? calls[field]?.() : undefined)
    return [
      field,
      useLatest(
        ask,
        above.map((one) => () => form[one]),
      ),
    ]
  })
  return Object.fromEntries(entries)
}
