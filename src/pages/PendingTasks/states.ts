import { shallowRef } from 'vue'
import { AgencyTypes } from '@/areas/alarms/tables'
import { loginTurn } from '@/session'
import { reqTodoStats } from '@/utils/api/alarms'

/** The cards above the to-dos: what each counts, and which states its list holds. */
export const cards: readonly { text: string; value: string; states: readonly string[] }[] = [
  { text: '全部待办', value: '', states: [] },
  { text: '待审批', value: 'PROCESSED', states: ['PROCESSED'] },
  { text: '待处理', value: 'PENDING', states: ['PENDING', 'REJECT'] },
  { text: '已完成', value: 'PASS', states: ['PASS', 'CLOSE'] },
]

/** The states that the list of a card can be narrowed to. */
export function statesIn(card: string) {
  const own = card ? (card === 'PENDING' ? ['PENDING', 'REJECT'] : []) : Object.keys(AgencyTypes)
  return own.map((value) => ({ text: AgencyTypes[value]?.text ?? '', value }))
}

/** What the request asks for: the state that was chosen, or all of the card. */
export const statesAsked = (card: string, state: string): string[] =>
  state ? [state] : [...(cards.find(({ value }) => value === card)?.states ?? [])]

/** How many to-dos each card opens. The last counts stand until newer ones came. */
export const todoCounts = shallowRef<Record<string, number>>()
loginTurn.on(() => (todoCounts.value = undefined))

export async function getTodoStats(): Promise<void> {
  const rows = ((await reqTodoStats()).data ?? []).map(
    ({ STA, count_num }) => [STA, Number(count_num) || 0] as const,
  )
  todoCounts.value = Object.fromEntries(
    cards.map(({ value, states }) => {
      const own = rows.filter(([state]) => !states.length || states.includes(state))
      return [value, own.reduce((sum, [, count]) => sum + count, 0)]
    }),
  )
}
