import { computed } from 'vue'
import type { questionsOf } from '@/areas/assistant/questions'
import { toast } from '@/platform/feedback'
import { forThisLogin } from '@/session'
import type { AiProject } from '@/utils/api/assistant'
import { heard, written, type AiStreamEvent, type Shown } from './answer'
import type { Place } from './conversation'
import type { Reading } from './reading'
import { undone, type Rows } from './rows'
import { askAssistant, failureText, type AiStreamRequest } from './stream'

export const notSent = '消息发送失败'

let count = 0
/** Questions keep theirs when the app is closed. */
const newKey = () => `new ${Date.now()} ${++count}`

interface Around {
  questions: ReturnType<typeof questionsOf>
  reading: Reading
  /** Begins to write what has arrived. */
  write: () => void
  /** The latest message that the server is known to have, '' for none; nothing while nobody knows. */
  latest: () => string | number | undefined
}

/** Questions, and the one answer that the phone listens to. */
export function useAsking(
  { id, roleId }: Place,
  { rows, rowOf, change, isLeft }: Rows,
  { questions, reading, write, latest }: Around,
) {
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
      if (isLeft()) return
      change(key, (row) => heard(row, event))
      if (event.messageId) reading.reads(event.messageId)
      if (event.event === 'message_end' || event.event === 'error') {
        isWhole = true
        reading.report()
      }
      write()
    }

    try {
      const question = { conversation_id: id, roleId, projectId: '', messageId: '' }
      await forThisLogin(askAssistant({ ...question, ...asked }, take, signal))
      // A server that is stopped closes its connections as if everything had been said.
      if (!isWhole) throw '连接已断开'
      change(key, (row) => ({ ...row, waiting: false }))
    } catch (failure) {
      if (isLeft()) return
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
    questions.add({ key: asks, text: query, photos: imgUrls, time: createTime, after: latest() })
    rows.value = [
      ...rows.value,
      { key: asks, type: 'QUERY', content: query, createTime, imgList: imgUrls },
      { key, type: 'REPLY', content: '', createTime, waiting: true },
    ]
    const end = listen(key, { query, imgUrls }, undefined, asks)
    questions.send(asks, end)
    return end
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

  return { isAsking, ask, stop, retry, regenerate, chooseProject }
}
