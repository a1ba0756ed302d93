import { watch } from 'vue'
import { pageHere } from '@/composables/autoSave'
import { whyOf } from '@/functions/modals'
import { toast } from '@/platform/feedback'
import { NoReply, untilOnline } from '@/platform/network'
import { thisLogin, unsentOf } from '@/session'
import { usePlanStore } from '@/store/modules/plan'

/** A sub-task that was written, and isn't known to the server yet. */
export interface NewSubTask {
  key: number
  name: string
  /** It was sent when this was the newest sub-task. Without that, the server doesn't have it. */
  after?: number
  /** Why it isn't sent again by itself. */
  trouble?: string
}

const noAnswer = '没有收到答复，可能已经添加'

/**
 * The new sub-tasks of a task, which are sent one after the other, though their page is closed. Without a network they
 * wait. One that got no answer is sent again by the person alone, or there may be two.
 */
export function useNewSubTasks(taskId: number): {
  readonly list: readonly NewSubTask[]
  add(name: string): void
  again(one: NewSubTask): void
  drop(one: NewSubTask): void
} {
  const plan = usePlanStore()
  const unsent = unsentOf<readonly NewSubTask[]>(`task/${taskId}/subTasks`)
  const all = () => unsent.data ?? []
  const put = (list: readonly NewSubTask[]) =>
    Object.assign(unsent, {
      words: list.at(-1)?.name,
      state: list.some(({ after }) => after !== undefined) ? 'unknown' : 'typed',
      data: list.length ? list : undefined,
    })
  const change = ({ key }: NewSubTask, fields: Partial<NewSubTask>) =>
    put(all().map((one) => (one.key === key ? { ...one, ...fields } : one)))
  const drop = ({ key }: NewSubTask) => put(all().filter((one) => one.key !== key))

  // The app was closed before the answer. What was refused is tried again: perhaps only the login was over.
  if (!unsent.isOnItsWay)
    put(
      all().map((one) =>
        one.after === undefined ? { ...one, trouble: undefined } : { ...one, trouble: noAnswer },
      ),
    )

  // The server's own may be there before the answer, or without any.
  const hasArrived = ({ name, after = Infinity }: NewSubTask) =>
    plan.subTasksOf(taskId).some((task) => task.id > after && task.name === name)
  watch(
    () => all().filter(hasArrived),
    (there) => there.forEach(drop),
    { immediate: true },
  )

  async function sendOne(one: NewSubTask) {
    change(one, { after: Math.max(0, ...plan.subTasksOf(taskId).map(({ id }) => id)) })
    try {
      await plan.taskAddSub({ name: one.name, taskId })
      drop(one)
      toast('添加成功')
      void plan.updateTaskList()
    } catch (failure) {
      const isLost = failure instanceof NoReply
      if (!isLost) return change(one, { trouble: whyOf(failure), after: undefined })
      change(one, { trouble: noAnswer })
      void look()
    }
  }

  /** Whether it has arrived all the same. */
  const look = async () => {
    await untilOnline()
    await plan.getTaskForParent(taskId).catch((failure) => console.warn('No sub-tasks:', failure))
  }

  async function send() {
    if (unsent.isOnItsWay) return
    unsent.isOnItsWay = true
    const same = thisLogin()
    const next = () => all().find(({ trouble }) => !trouble)
    while (next()) {
      // An older one of the same name may have yet to load.
      await (plan.subTasksOf(taskId).length ? untilOnline() : look())
      if (!same()) return
      const one = next()
      if (one) await sendOne(one)
    }
    unsent.isOnItsWay = false
  }

  void send()
  return {
    get list() {
      return all()
    },
    add(name) {
      unsent.page = pageHere()
      put([...all(), { key: Math.random(), name }])
      void send()
    },
    again(one) {
      change(one, { trouble: undefined, after: undefined })
      void send()
    },
    drop,
  }
}
