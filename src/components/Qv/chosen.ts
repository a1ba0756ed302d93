import { computed, shallowRef } from 'vue'
import { useLatest } from '@/composables/latest'
import { toast, whileLoading } from '@/platform/feedback'

/** Something that was chosen. `value` is what the record keeps of it. */
interface Chosen {
  id: string
  title: string
}

/**
 * What a field has chosen, while its record keeps only ids: as it was just picked, or as a server knows it. Until that
 * has answered, `text` tells how many there are.
 */
export function useChosen<C extends Chosen>(
  ids: () => readonly unknown[],
  ask: (ids: readonly unknown[]) => Promise<readonly C[]>,
) {
  const key = () => JSON.stringify(ids())
  const picked = shallowRef<{ key: string; list: readonly C[] }>()
  const found = useLatest(
    async () => {
      if (!ids().length) return []
      return picked.value?.key === key() ? picked.value.list : ask(ids())
    },
    key,
    { quiet: true },
  )
  return {
    text: computed(() => {
      const count = ids().length
      return found.value?.map(({ title }) => title).join() ?? (count ? `已选${count}项` : '')
    }),
    /** None when the server doesn't answer, which people are told. */
    async list() {
      if (!found.value) await whileLoading(found.reload())
      if (!found.value) toast(found.failure ?? '加载失败，请重试')
      return found.value
    },
    take(of: readonly unknown[], list: readonly C[]) {
      picked.value = { key: JSON.stringify(of), list }
    },
  }
}

/** Fields that appear together ask for their names together, however many rows a table has. */
export function together<R>(ask: (ids: string[]) => Promise<R>): (ids: readonly string[]) => Promise<R> {
  let asked: { ids: Set<string>; answer: Promise<R> } | undefined
  return (ids) => {
    const own = (asked ??= begin())
    ids.forEach((id) => own.ids.add(id))
    return own.answer
  }
  function begin() {
    const all = new Set<string>()
    const answer = Promise.resolve().then(() => {
      asked = undefined
      return ask([...all])
    })
    return { ids: all, answer }
  }
}
