import { inject, provide, watch, type InjectionKey } from 'vue'
import { questionsOf } from '@/areas/assistant/questions'
import { useHistory } from '@/composables/history'
import { reasonOf, toast } from '@/platform/feedback'
import { queryContent, updateMessageStatus } from '@/utils/api/assistant'
import type { Shown } from './answer'
import { notSent, useAsking } from './asking'
import { useFollowing } from './following'
import { useReading } from './reading'
import { newerIn, olderIn, useRows } from './rows'
import { useWriting } from './writing'

export interface Place {
  /** Empty for a conversation that the page was opened without. */
  id: string
  roleId: string
  /** 1 is a monitoring, which speaks by itself. */
  conversationType: number
  unreadCount: number
}

const pageSize = 10

/** One conversation with the assistant: its messages, the answers that are being written, and what can be done. */
export function useConversation(place: Place) {
  const questions = questionsOf(place.id)
  const shown = useRows(
    questions.left.map(({ key, text, photos, time }) => ({
      key,
      type: 'QUERY',
      content: text,
      imgList: photos,
      createTime: time,
      failed: questions.isOnItsWay(key) ? undefined : notSent,
    })),
  )
  const { rows, change, isLeft } = shown
  const reading = useReading(shown, place.unreadCount)
  const asking = useAsking(place, shown, {
    questions,
    reading,
    write: useWriting(shown),
    latest: () => rows.value.filter(({ id }) => id).at(-1)?.id ?? (history.hasMore ? undefined : ''),
  })
  const { isAsking } = asking
  useFollowing(shown, reading)

  /** A second tap takes the rating back. */
  async function rate({ key, id, messageStatus }: Shown, rating: 1 | 2) {
    if (!id) return
    const status = Number(messageStatus) === rating ? 0 : rating
    change(key, (row) => ({ ...row, messageStatus: status }))
    try {
      await updateMessageStatus(id, status)
    } catch (failure) {
      toast(reasonOf(failure))
      change(key, (row) => (row.messageStatus === status ? { ...row, messageStatus } : row))
    }
  }

  const setPush = ({ key }: Shown, schTaskId: string | number | undefined) =>
    change(key, (row) => ({ ...row, schTaskId }))

  const pageOf = async (page: number) =>
    (await queryContent({ conversation_id: place.id, page, size: pageSize })).data?.records ?? []

  const history = useHistory(rows, async (page) => {
    const records = await pageOf(page)
    const arrived = questions.settle(records)
    rows.value = rows.value.filter(({ key }) => !arrived.includes(key))
    return { found: olderIn(records, rows.value), hasMore: records.length >= pageSize }
  })
  void history.more()

  /** Shows what was said without this page. Tells whether it knows now. */
  async function refresh(): Promise<boolean> {
    if (isAsking.value || history.loading) return false
    const records = await pageOf(1).catch(() => undefined)
    if (!records || isAsking.value) return false
    const newer = newerIn(records, rows.value)
    const arrived = questions.settle(newer)
    rows.value = [...rows.value.filter(({ key }) => !arrived.includes(key)), ...newer]
    return true
  }

  // What was asked before the page was left may only now get through, or fail.
  for (const { key } of questions.left.filter(({ key }) => questions.isOnItsWay(key)))
    watch(
      () => questions.isOnItsWay(key),
      async () => {
        if (questions.waits(key)) return change(key, (row) => ({ ...row, failed: notSent }))
        while (!isLeft() && !(await refresh())) await new Promise((resolve) => setTimeout(resolve, 1000))
      },
    )

  return {
    ...place,
    /** It answers in plain texts, the others in Markdown. */
    isPlain: place.roleId === '1' && place.conversationType !== 1,
    rows,
    history,
    refresh,
    unreadCount: reading.unreadCount,
    markRead: reading.markRead,
    ...asking,
    rate,
    setPush,
  }
}

export type Conversation = ReturnType<typeof useConversation>

const key: InjectionKey<Conversation> = Symbol('conversation')
export const provideConversation = (conversation: Conversation) => provide(key, conversation)

/** The conversation around a message. */
export function inConversation(): Conversation {
  const conversation = inject(key)
  if (!conversation) throw new Error('Only a message inside a conversation can ask for it')
  return conversation
}
