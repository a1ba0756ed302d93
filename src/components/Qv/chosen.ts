import { computed, shallowRef } from 'vue'
import { useLatest } from '@/composables/latest'
import { toast, whileLoading } from '@/platform/feedback'

/** Something that was chosen, by its value as a text. */
interface Chosen {
  id: string
  title: string
}

/** Stands for a choice whose name nobody knows yet. */
export const counted = ({ length }: readonly unknown[]) => (length ? `已选${length}项` : '')

interface Choosing<C> {
  /** What the record keeps: ids, or ways of ids from the top down. */
  values: () => readonly unknown[]
  /** Asks a server who or what they are. */
  find: (values: readonly unknown[]) => Promise<readonly C[]>
  /** Stands for what the server doesn't know any more, so that it stays in the record. */
  unknown: (value: unknown) => C
  /** Asks for another choice; none when it was given up. */
  pick: (before: readonly C[]) => Promise<readonly C[] | undefined>
  /** Gets the new choice, and answers what the record keeps of it. */
  take: (choice: readonly C[]) => readonly unknown[]
}

/**
 * A field whose record keeps only ids: it shows what was chosen as it was just picked, or as a server knows it. Until
 * that has answered, `text` tells how many there are.
 */
export function useChosen<C extends Chosen>({ values, find, unknown, pick, take }: Choosing<C>) {
  const key = () => JSON.stringify(values())
  const picked = shallowRef<{ key: string; list: readonly C[] }>()
  const found = useLatest(
    async () => {
      if (!values().length) return []
      if (picked.value?.key === key()) return picked.value.list
      const known = await find(values())
      return values().map((value) => known.find(({ id }) => id === String(value)) ?? unknown(value))
    },
    key,
    { quiet: true },
  )
  return {
    text: computed(() => found.value?.map(({ title }) => title).join() ?? counted(values())),
    /** Opens nothing when the server doesn't answer, which people are told: what it didn't name would be lost. */
    async choose() {
      if (!found.value) await whileLoading(found.reload())
      if (!found.value) return toast(found.failure ?? '加载失败，请重试')
      const list = await pick(found.value)
      if (list) picked.value = { key: JSON.stringify(take(list)), list }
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
