import { computed, onBeforeUnmount, shallowRef, watch, type Ref } from 'vue'

/** More than a screen shows, and few enough to be drawn within a frame or two. */
const size = 20
/** What a row takes that was never drawn, in pixels. */
const guess = 48

interface Portion<T> {
  rows: readonly T[]
  drawn: boolean
  /** What it takes while it isn't drawn. */
  height: number
}

/**
 * A long list in portions, of which only those on the screen and beside it are drawn. `list` is the element that holds
 * an element for each.
 */
export function usePortions<T extends { key: string }>(
  rows: Ref<readonly T[]>,
  list: Ref<HTMLElement | null>,
) {
  const seen = shallowRef<ReadonlySet<number>>(new Set([0]))
  /** By the first row, so that those above a change keep what they had. */
  const heights = new Map<string, number>()

  const portions = computed(() =>
    Array.from({ length: Math.ceil(rows.value.length / size) }, (_, at): Portion<T> => {
      const own = rows.value.slice(at * size, (at + 1) * size)
      return {
        rows: own,
        drawn: [at - 1, at, at + 1].some((near) => seen.value.has(near)),
        height: heights.get(own[0]?.key ?? '') ?? own.length * guess,
      }
    }),
  )

  const elements = () => [...(list.value?.children ?? [])] as HTMLElement[]
  const observer = new IntersectionObserver((sightings) => {
    const all = elements()
    portions.value.forEach(({ rows: [first], drawn }, at) => {
      if (drawn && first) heights.set(first.key, all[at]?.offsetHeight ?? 0)
    })
    const next = new Set(seen.value)
    for (const { target, isIntersecting } of sightings) {
      const at = all.indexOf(target as HTMLElement)
      if (isIntersecting) next.add(at)
      else next.delete(at)
    }
    seen.value = next
  })
  watch(
    [list, () => portions.value.length],
    () => elements().forEach((element) => observer.observe(element)),
    { flush: 'post' },
  )
  onBeforeUnmount(() => observer.disconnect())

  /** Draws the portion of a row, so that it can be scrolled to. */
  const draw = (row: number) => (seen.value = new Set([Math.floor(row / size)]))
  return { portions, draw }
}
