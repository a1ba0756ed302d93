import { computed, inject, onScopeDispose, provide, shallowRef, watch, type InjectionKey } from 'vue'
import { questionsOf } from '@/areas/assistant/questions'
import { useHistory } from '@/composables/history'
import { reasonOf, toast } from '@/platform/feedback'
import { online } from '@/platform/network'
import { forThisLogin } from '@/session'
import {
  getIncompleteMessage,
  queryContent,
  updateMessageStatus,
  updateReadStatus,
  type AiProject,
} from '@/utils/api/assistant'
import { heard, typed, written, type AiStreamEvent, type Shown } from './answer'
import { caughtUp, isUnfinished, newerIn, olderIn, undone } from './rows'
import { askAssistant, failureText, type AiStreamRequest } from './stream'

interface Place {
  /** Empty for a conversation that the page was opened without. */
  id: string
  roleId: string
  /** 1 is a monitoring, which speaks by itself. */
  conversationType: number
  unreadCount: number
}

const pageSize = 10
/** Between two pieces of an answer, in milliseconds. */
const pace = 70

const notSent = '消息发送失败'

let count = 0
/** Questions keep theirs when the app is closed. */
const newKey = () => `new ${Date.now()} ${++count}`

/** One conversation with the assistant: its messages, the answers that are being written, and what can be done. */
export function useConversation(place: Place) {
  const questions = questionsOf(place.id)
  const rows = shallowRef<readonly Shown[]>(
    questions.left.map(({ key, text, photos, time }) => ({
      key,
      type: 'QUERY',
      content: text,
      imgList: photos,
      createTime: time,
      failed: notSent,
    })),
  )
  const rowOf = (key: string) => rows.value.find((row) => row.key === key)
  const change = (key: string, next: (row: Shown) => Shown) =>
    void (rows.value = rows.value.map((row) => (row.key === key ? next(row) : row)))

  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    clearTimeout(typing)
  })

  /* Writing */

  let typing: ReturnType<typeof setTimeout> | undefined
  function write() {
    typing = undefined
    if (isLeft || !rows.value.some(({ rest }) => rest)) return
    rows.value = rows.value.map((row) => (row.rest ? typed(row) : row))
    typing = setTimeout(write, pace)
  }

  /* Reading */

  const unreadCount = shallowRef(place.unreadCount)
  const readMsgIds = new Set<string | number>()
  // All of the visit: one report that is lost does no harm.
  const setReadCount = () =>
    void updateReadStatus([...readMsgIds]).catch((failure) => console.warn('Not marked as read:', failure))

  function markRead(seen: readonly Shown[]) {
    const fresh = seen.filter(({ type, id }) => type === 'REPLY' && id && !readMsgIds.has(id))
    for (const { id } of fresh) if (id) readMsgIds.add(id)
    const unread = new Set(fresh.filter(({ messageReadStatus }) => messageReadStatus !== 1))
    if (!unread.size) return
    rows.value = rows.value.map((row) => (unread.has(row) ? { ...row, messageReadStatus: 1 } : row))
    unreadCount.value = Math.max(0, unreadCount.value - unread.size)
    setReadCount()
  }

  /* Answers that go on without us */

  async function follow(key: string) {
    // Somebody reads what is being written: it never comes much later than it is there.
    for (let wait = 1000; ; wait = Math.min(2 * wait, 5000)) {
      await backOnline()
      const row = rowOf(key)
      if (isLeft || !row?.id || !isUnfinished(row)) return
      const reply = await getIncompleteMessage(row.id).catch(() => undefined)
      const now = rowOf(key)
      if (!isLeft && reply?.data && now && isUnfinished(now)) {
        const next = caughtUp(now, reply.data)
        change(key, () => next)
        // It has been read while it was written.
        if (!isUnfinished(next)) setReadCount()
      }
      await new Promise((resolve) => setTimeout(resolve, wait))
    }
  }

  const unfinished = computed(() => rows.value.filter(isUnfinished).at(-1)?.key)
  watch(unfinished, (key) => key && follow(key))

  /* Asking */

  let current: { key: string; stop: () => void } | undefined
  const isAsking = computed(() => rows.value.some(({ waiting }) => waiting))

  /** `former` comes back when nothing comes of it. The server has the question `asks` once it says anything. */
  async function listen(key: string, asked: Partial<AiStreamRequest>, former?: Shown, asks = '') {
    const control = new AbortController()
    const { signal } = control
    const own = { key, stop: () => control.abort() }
    current = own
    let isWhole = false

    function take(event: AiStreamEvent) {
      questions.drop(asks)
      if (isLeft) return
      change(key, (row) => heard(row, event))
      if (event.messageId) readMsgIds.add(event.messageId)
      if (event.event === 'message_end' || event.event === 'error') {
        isWhole = true
        setReadCount()
      }
      if (typing === undefined) write()
    }

    try {
      const question = { conversation_id: place.id, roleId: place.roleId, projectId: '', messageId: '' }
      await forThisLogin(askAssistant({ ...question, ...asked }, take, signal))
      // A server that is stopped closes its connections as if everything had been said.
      if (!isWhole) throw '连接已断开'
      change(key, (row) => ({ ...row, waiting: false }))
    } catch (failure) {
      if (isLeft) return
      const row = rowOf(key)
      const isBegun = !!row?.content && row.writes !== 'loading'
      if (signal.aborted) {
        if (isBegun) change(key, (row) => ({ ...row, waiting: false, rest: '', held: undefined }))
        else rows.value = undone(rows.value, key, former, '已停止')
        return
      }
      if (!row?.id || (former && !isBegun)) {
        toast(failureText(failure))
        rows.value = undone(rows.value, key, former, notSent)
        return
      }
      // The answer says itself that it goes on.
      change(key, (row) => ({ ...written(row), waiting: false, lost: true }))
    } finally {
      if (current === own) current = undefined
    }
  }

  /** What has arrived of earlier answers stands at once, and the one that is under way ends. */
  function makeWay() {
    stop()
    rows.value = rows.value.map(written)
  }
  const stop = () => current?.stop()

  function ask(query: string, imgUrls: readonly string[] = []) {
    makeWay()
    const [asks, key] = [newKey(), newKey()]
    const createTime = Date.now()
    const after = rows.value.filter(({ id }) => id).at(-1)?.id ?? (history.hasMore ? undefined : '')
    questions.add({ key: asks, text: query, photos: imgUrls, time: createTime, after })
    rows.value = [
      ...rows.value,
      { key: asks, type: 'QUERY', content: query, createTime, imgList: imgUrls },
      { key, type: 'REPLY', content: '', createTime, waiting: true },
    ]
    return listen(key, { query, imgUrls }, undefined, asks)
  }

  /** Sends a question once more that got no answer. */
  function retry({ key, content, imgList }: Shown) {
    rows.value = rows.value.filter((row) => row.key !== key)
    questions.drop(key)
    return ask(content ?? '', imgList)
  }

  function regenerate(answer: Shown) {
    makeWay()
    const { key, id = '', type, createTime, schTaskId, messageStatus } = answer
    const former = rowOf(key)
    change(key, () => ({ key, id, type, createTime, schTaskId, messageStatus, content: '', waiting: true }))
    return listen(key, { messageId: id, query: '', imgUrls: [] }, former)
  }

  /** The answer goes on for this project. */
  function chooseProject(answer: Shown, { projectId }: AiProject) {
    if (!projectId || !answer.id) return
    makeWay()
    const former = rowOf(answer.key)
    change(answer.key, (row) => ({ ...row, content: '', projectSelect: null, waiting: true }))
    return listen(answer.key, { messageId: answer.id, projectId }, former)
  }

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

  /* What was said before */

  const pageOf = async (page: number) =>
    (await queryContent({ conversation_id: place.id, page, size: pageSize })).data?.records ?? []

  const history = useHistory(rows, async (page) => {
    const records = await pageOf(page)
    const arrived = questions.settle(records)
    rows.value = rows.value.filter(({ key }) => !arrived.includes(key))
    return { found: olderIn(records, rows.value), hasMore: records.length >= pageSize }
  })
  void history.more()

  /** Somebody else than the person has made the assistant speak. */
  async function refresh() {
    if (isAsking.value || history.loading) return
    const records = await pageOf(1).catch(() => [])
    if (!isAsking.value) rows.value = [...rows.value, ...newerIn(records, rows.value)]
  }

  return {
    ...place,
    /** It answers in plain texts, the others in Markdown. */
    isPlain: place.roleId === '1' && place.conversationType !== 1,
    rows,
    history,
    refresh,
    unreadCount,
    markRead,
    isAsking,
    ask,
    stop,
    retry,
    regenerate,
    chooseProject,
    rate,
    setPush,
  }
}

/** Settles once the phone has a network. */
const backOnline = () =>
  new Promise<void>((resolve) => {
    const end = watch(
      online,
      (isOnline) => {
        if (!isOnline) return
        resolve()
        queueMicrotask(() => end())
      },
      { immediate: true },
    )
  })

export type Conversation = ReturnType<typeof useConversation>

const key: InjectionKey<Conversation> = Symbol('conversation')
export const provideConversation = (conversation: Conversation) => provide(key, conversation)

/** The conversation around a message. */
export function inConversation(): Conversation {
  const conversation = inject(key)
  if (!conversation) throw new Error('Only a message inside a conversation can ask for it')
  return conversation
}
