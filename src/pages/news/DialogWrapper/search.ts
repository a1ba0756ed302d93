import { computed, shallowRef, watch } from 'vue'
import { messageError, toldOf } from '@/functions/modals'
import { searchMessages } from '@/store/modules/plan/api/messages'
import type { Chat } from '@/areas/chat/chat'
import { turnHit } from '@/areas/chat/listing'

/** How long the typing rests before it is searched for, in milliseconds. */
const rest = 600

type Answer = Awaited<ReturnType<typeof searchMessages>>['data']

const hitsOf = (answer: Answer): readonly number[] =>
  answer && 'data' in answer ? (answer.data ?? []) : ((answer as readonly number[] | null) ?? [])

/** Finds messages in a chat and leads from one to the next, the newest first. */
export function useSearch({ dialogId, goTo }: Chat) {
  const open = shallowRef(false)
  const key = shallowRef('')
  const hits = shallowRef<readonly number[]>([])
  /** Which of them is shown, from 1 on. */
  const at = shallowRef(0)
  const busy = shallowRef(0)
  /** What was searched for last, and answered. */
  const found = shallowRef('')

  async function search(asked: string) {
    busy.value++
    await new Promise((resolve) => setTimeout(resolve, rest))
    if (asked === key.value) {
      hits.value = []
      try {
        const answer = await searchMessages({ dialogId, key: asked })
        if (asked === key.value) {
          found.value = asked
          hits.value = hitsOf(answer.data)
          show(hits.value.length)
        }
      } catch (failure) {
        messageError(toldOf(failure))
      }
    }
    busy.value--
  }
  watch(key, (asked) => asked.trim() && search(asked))

  function show(place: number) {
    at.value = place
    const id = hits.value[place - 1]
    if (id) void goTo(id)
  }

  return {
    open,
    key,
    busy,
    place: computed(() => {
      if (busy.value || !key.value) return ''
      if (hits.value.length) return `${at.value}/${hits.value.length}`
      return found.value === key.value ? '没有找到' : ''
    }),
    turn: (step: 1 | -1) => show(turnHit(at.value, step, hits.value.length)),
    close() {
      open.value = false
      key.value = ''
      hits.value = []
    },
  }
}
