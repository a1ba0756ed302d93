/*
 * Holds the rows of one conversation, put together from questions left by an earlier visit, stored
 * history and the question under way. Asking keeps the question, sends it and puts its promise
 * into a map outside the composable, so a later visit can wait for the same answer. Each page of
 * history settles which kept questions have been stored after all.
 */
import { computed, shallowRef } from 'vue'
import { questionsOf, type Question } from '@/areas/assistant/questions'
import { useHistory } from '@/composables/history'
import { formatDate } from '@/functions/times'
import { reasonOf, toast } from '@/platform/feedback'
import { loginTurn } from '@/session'
import { getMessagePage, sendMessage } from '@/utils/api/plainAssistant'
import { answered, answerIn, noAnswer, olderIn, type Shown } from './records'

const rowOf = ({ key, text, time }: Question): Shown => ({
  key,
  isOwn: true,
  content: text,
  createTime: formatDate('Y-m-d H:i:s', new Date(time)),
})

interface Asked {
  /** The question, and the answer that is waited for. */
  rows: readonly [Shown, Shown]
  /**
   * A refused request resolves too, with the reason as content and `failed` set, so whoever waits
   * needs no catch.
   */
  answer: Promise<Partial<Shown>>
}
/** By conversation. Whoever leaves one and comes back finds the answer that is on its way. */
const asked = new Map<string, Asked>()
// Answers under way belong to the login that asked and must not turn up in the next one.
loginTurn.on(() => asked.clear())

/** A conversation in which one question is answered at a time. */
export function useConversation(conversationId: string) {
  const questions = questionsOf(conversationId)
  const underWay = asked.get(conversationId)
  // The question under way is among the kept ones too. It is left out here because `awaitAnswer`
  // appends it, or it would stand twice.
  const rows = shallowRef<readonly Shown[]>(
    questions.left
      .filter(({ key }) => key !== underWay?.rows[0].key)
      .map((question) => ({ ...rowOf(question), left: true }))
      .flatMap((row) => [row, noAnswer(row)]),
  )
  const busy = computed(() => rows.value.some(({ waiting }) => waiting))

  /** Tells whether the question went out. */
  function ask(text: string): boolean {
    if (!text.trim()) return false
    if (busy.value) {
      toast('请等待当前对话完成')
      return false
    }
    const time = Date.now()
    const key = `asked ${time}`
    // The last stored message comes before this question. Without one, '' says that there is none,
    // and undefined that older history is still to be loaded.
    const after = rows.value.filter(({ id }) => id).at(-1)?.id ?? (history.hasMore ? undefined : '')
    const question = { key, text, time, after }
    // Kept before it is sent: an answer drops it again, a failure leaves it for the next visit.
    questions.add(question)
    const row = rowOf(question)
    // When it settles, the entry is removed only if it is still this one, so a newer question of
    // the same conversation keeps its place in the map.
    const own: Asked = {
      rows: [row, { ...noAnswer(row), content: '', failed: false, waiting: true }],
      answer: sendMessage(conversationId, text)
        .then(
          (answer) => (questions.drop(key), answerIn(answer)),
          (failure) => ({ content: reasonOf(failure), failed: true }),
        )
        .finally(() => asked.get(conversationId) === own && asked.delete(conversationId)),
    }
    asked.set(conversationId, own)
    void awaitAnswer(own)
    return true
  }

  async function awaitAnswer({ rows: [question, waiting], answer }: Asked) {
    rows.value = [...rows.value, question, waiting]
    // The rows are read afresh after the wait, since history may have arrived meanwhile. The
    // waiting row is found by its key.
    const told = await answer
    rows.value = rows.value.map((row) =>
      row.key === waiting.key ? { ...row, ...told, waiting: false } : row,
    )
  }
  if (underWay) void awaitAnswer(underWay)

  /** Asks the question of this answer again. The latest answer makes room for the new one. */
  function askAgain(answer: Shown) {
    const at = rows.value.indexOf(answer)
    const question = rows.value
      .slice(0, at)
      .reverse()
      .find(({ isOwn }) => isOwn)
    // Has to come before the drop: `ask` refuses while an answer is awaited, and the question
    // would be lost.
    if (!question || busy.value) return
    questions.drop(question.key)
    // Only the last answer goes, along with its question, which `ask` appends anew. Further up
    // both stay, and the new pair stands at the end.
    if (at === rows.value.length - 1) rows.value = rows.value.slice(0, rows.value.indexOf(question))
    ask(question.content)
  }

  const history = useHistory(rows, async (page) => {
    const { data } = await getMessagePage(conversationId, page)
    const list = data?.list ?? []
    const arrived = questions.settle(list)
    // The key of a "no answer" row begins with that of its question, so both go once the question
    // is found in the history.
    rows.value = rows.value.filter(({ left, key }) => !left || !arrived.some((one) => key.startsWith(one)))
    const hasMore = String(data?.total) !== '0' && !!list.length
    return { found: answered(olderIn(list, rows.value), rows.value[0]), hasMore }
  })
  void history.more()

  return { rows, busy, ask, askAgain, history }
}
