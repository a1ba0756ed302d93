import { shallowReactive } from 'vue'
import { unsentOf } from '@/session'

/** A question that has no answer, and may not have reached the server. */
export interface Question {
  /** Of its row. */
  key: string
  text: string
  photos?: readonly string[]
  /** In milliseconds. */
  time: number
  /** The latest message that the conversation had before, or ''. None: it had yet to load, and nobody knows. */
  after?: string | number
}

interface Said {
  id?: string | number
  content?: string | null
}

/** The order of whole numbers of any length, written as texts. */
export const byId = (one: string, other: string) =>
  one.length - other.length || (one < other ? -1 : one > other ? 1 : 0)

/** The keys of those that this run of the app has sent, until their calls end. */
const sent = shallowReactive(new Set<string>())

/** The questions of a conversation that wait for a sign of the server. They outlive the page and the app. */
export function questionsOf(conversationId: string) {
  const unsent = unsentOf<readonly Question[]>(`questions ${conversationId}`)
  const all = () => unsent.data ?? []
  const put = (list: readonly Question[]) =>
    Object.assign(unsent, { words: '提问', state: 'unknown', data: list.length ? list : undefined })
  function drop(...keys: readonly string[]) {
    const rest = all().filter(({ key }) => !keys.includes(key))
    if (rest.length < all().length) put(rest)
  }
  const waits = (one: string) => all().some(({ key }) => key === one)
  const left = all()
  return {
    /** Those of earlier visits. */
    left,
    add: (question: Question) => put([...all(), question]),
    drop,
    waits,
    /** It is on its way until `end`, also for whoever leaves and comes back. */
    send(key: string, end: Promise<unknown>) {
      sent.add(key)
      void end.finally(() => sent.delete(key))
    },
    isOnItsWay: (key: string) => sent.has(key) && waits(key),
    /** Some of those have arrived though nobody heard of it: they are in a page of the history. Answers their keys. */
    settle(page: readonly Said[]): readonly string[] {
      const hasArrived = ({ text, after }: Question) =>
        after !== undefined &&
        page.some(({ id, content }) => content === text && byId(String(id ?? ''), String(after)) > 0)
      const arrived = left.filter(hasArrived).map(({ key }) => key)
      drop(...arrived)
      return arrived
    },
  }
}
