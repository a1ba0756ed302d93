import { computed, onScopeDispose, reactive, useTemplateRef, watch, type ComponentPublicInstance } from 'vue'
import { useTyped } from '@/composables/draft'
import { useLatest } from '@/composables/latest'
import type { ExamineFlowStep, FlowPreview } from '@/utils/api/approvals'
import type { Chosen } from './people'

/** Whom the applicant named, by the step: to decide, and to get a copy. */
export type Named = Readonly<Record<string, { users?: readonly Chosen[]; copies?: readonly Chosen[] }>>

/** The applicant can name so many to decide about a step. */
export function placesIn({ examineType, chooseType }: ExamineFlowStep): number {
  if (examineType !== 4) return 0
  return chooseType === 1 ? 1 : chooseType === 2 ? Infinity : 0
}

/** Whether the applicant names who gets a copy; otherwise the flow does. */
export const opensCopies = ({ ccType }: ExamineFlowStep) => ccType !== 1 && ccType !== 3
export const mostCopies = 20

/** Adds somebody, or puts them in the place of another. None: they are there already. */
export function placed(people: readonly Chosen[], person: Chosen, at: number): readonly Chosen[] | undefined {
  if (people.some(({ userId }, index) => userId === person.userId && index !== at)) return undefined
  return people[at] ? people.map((other, index) => (index === at ? person : other)) : [...people, person]
}

/** A step in which nobody was named although somebody has to be. */
export const isOpen = (step: ExamineFlowStep, named: Named) =>
  placesIn(step) > 0 && !named[step.flowId]?.users?.length

const idsOf = (users: readonly { userId: string | number }[] | null | undefined) =>
  (users ?? []).map(({ userId }) => userId)

/** Who decides about each step, and who gets a copy, as the office's approvals are saved. */
export const wholeChoice = (steps: readonly ExamineFlowStep[], named: Named) =>
  steps.map((step) => ({
    flowId: step.flowId,
    userList: idsOf(step.examineType === 4 ? named[step.flowId]?.users : step.userList),
    ccUserList: [...idsOf(step.ccUserList), ...idsOf(named[step.flowId]?.copies)],
  }))

/** Only whom the applicant chose, as records are saved. */
export const ownChoice = (steps: readonly ExamineFlowStep[], named: Named) =>
  steps
    .filter(({ examineType }) => examineType === 4)
    .map(({ flowId }) => ({ flowId, userList: idsOf(named[flowId]?.users) }))

const pause = 500

interface FlowSource<V> {
  /** Finds out what `values` needs to know. */
  prepare?: () => Promise<unknown>
  /** What the flow depends on, as the form stands. */
  values: () => V
  ask: (values: V) => Promise<FlowPreview | null>
}

/**
 * The flow that a form leads to. It is asked for again when the values that it depends on have changed and nobody types
 * any more. Whom the applicant named goes with the flow that they were named for, and is kept like what is typed. The
 * component that shows it has the template ref `steps`.
 */
export function useFlow<V>({ prepare, values, ask }: FlowSource<V>) {
  const written = () => JSON.stringify(values())
  let asked: string | undefined
  const flow = useLatest(
    async () => {
      await prepare?.()
      asked = written()
      return (await ask(values()))?.examineFlowList ?? []
    },
    undefined,
    { quiet: true },
  )
  /** The values that the flow on the screen belongs to. */
  let shown = ''
  const choice = useTyped(reactive({ values: '', named: {} as Named }), { part: '#approvers' })
  const named = computed({
    get: () => choice.named,
    set: (next) => Object.assign(choice, { values: shown, named: next }),
  })
  watch(
    () => flow.value,
    () => {
      shown = asked ?? ''
      if (choice.values !== shown) Object.assign(choice, { values: '', named: {} })
    },
    { flush: 'sync' },
  )

  let timer: ReturnType<typeof setTimeout> | undefined
  watch(written, () => {
    clearTimeout(timer)
    timer = setTimeout(() => asked !== written() && flow.reload(), pause)
  })
  onScopeDispose(() => clearTimeout(timer))

  const view = useTemplateRef<ComponentPublicInstance>('steps')
  function refuse(reason: string): never {
    const card: unknown = view.value?.$el
    if (card instanceof Element) card.scrollIntoView({ block: 'center', behavior: 'smooth' })
    throw reason
  }

  /** The steps, for the values as they stand. It rejects when something is missing. */
  async function settled(): Promise<{ steps: readonly ExamineFlowStep[]; values: V }> {
    clearTimeout(timer)
    const isLate = () => flow.loading || asked !== written()
    if (isLate() || flow.failure !== undefined) await flow.reload()
    while (isLate() && flow.failure === undefined) await flow.reload()
    const steps = flow.value ?? []
    if (flow.failure !== undefined) refuse(`审批流程加载失败：${flow.failure}`)
    if (steps.some((step) => isOpen(step, named.value))) refuse('请完善审批信息')
    return { steps, values: values() }
  }
  return { flow, named, settled }
}
