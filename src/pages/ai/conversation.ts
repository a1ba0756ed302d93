import { computed, shallowRef } from 'vue'
import { useHistory } from '@/composables/history'
import { formatDate } from '@/functions/times'
import { reasonOf, toast } from '@/platform/feedback'
import { loginTurn } from '@/session'
import { getMessagePage, sendMessage } from '@/utils/api/plainAssistant'
import { answerIn, olderIn, type Shown } from './records'

let count = 0

interface Asked {
  /** The question, and the answer that is waited for. */
  rows: readonly [Shown, Shown]
  answer: Promise<Partial<Shown>>
}
/** By conversation. Whoever leaves one and comes back finds the answer that is on its way. */
const asked = new Map<string, Asked>()
loginTurn.on(() => asked.clear())

/** A conversation in which one question is answered at a time. */
export function useConversation(conversationId: string) {
  const rows = shallowRef<readonly Shown[]>([])
  const busy = computed(() => rows.value.some(({ waiting }) => waiting))

  /** Tells whether the question went out. */
  function ask(question: string): boolean {
    if (!question.trim()) return false
    if (busy.value) {
      toast('请等待当前对话完成')
      return false
    }
    const createTime = formatDate()
    const key = `new ${++count}`
    const own: Asked = {
      rows: [
        { key: `${key} question`, isOwn: true, content: question, createTime },
        { key, isOwn: false, content: '', createTime, waiting: true },
      ],
      answer: sendMessage(conversationId, question)
        .then(answerIn, (failure) => ({ content: reasonOf(failure), failed: true }))
        .finally(() => asked.get(conversationId) === own && asked.delete(conversationId)),
    }
    asked.set(conversationId, own)
    void awaitAnswer(own)
    return true
  }

  async function awaitAnswer({ rows: [question, waiting], answer }: Asked) {
    rows.value = [...rows.value, question, waiting]
    const told = await answer
    rows.value = rows.value.map((row) =>
      row.key === waiting.key ? { ...row, ...told, waiting: false } : row,
    )
  }
  const underWay = asked.get(conversationId)
  if (underWay) void awaitAnswer(underWay)

  /** Asks the question of this answer again. The latest answer makes room for the new one. */
  function askAgain(answer: Shown) {
    const at = rows.value.indexOf(answer)
    const question = rows.value
      .slice(0, at)
      .reverse()
      .find(({ isOwn }) => isOwn)
    if (!question || busy.value) return
    if (at === rows.value.length - 1) rows.value = rows.value.slice(0, rows.value.indexOf(question))
    ask(question.content)
  }

  const history = useHistory(rows, async (page) => {
    const { data } = await getMessagePage(conversationId, page)
    const hasMore = String(data?.total) !== '0' && !!data?.list?.length
    return { found: olderIn(data?.list ?? [], rows.value), hasMore }
  })
  void history.more()

  return { rows, busy, ask, askAgain, history }
}
