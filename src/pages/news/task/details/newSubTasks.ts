import { reactive, watch } from 'vue'
import { pageHere } from '@/composables/autoSave'
import { whyOf } from '@/functions/modals'
import { toast } from '@/platform/feedback'
import { NoReply, untilOnline } from '@/platform/network'
import { loginTurn, personal, thisLogin, unsentKey } from '@/session'
import { usePlanStore } from '@/store/modules/plan'

/** A sub-task that was written, and isn't known to the server yet. */
export interface NewSubTask {
  name: string
  /** It was sent when this was the newest sub-task. Without that, it never left the phone. */
  after?: number
  /** Why it isn't sent again by itself. */
  trouble?: string
  /** Where it was written. */
  page?: string
}

/** Those of each task. They go on their way though their page is closed. */
const unsent = reactive(new Map<number, NewSubTask[]>())
const sending = new Set<number>()
loginTurn.on(() => {
  unsent.clear()
  sending.clear()
})

const noAnswer = '没有收到答复，可能已经添加'

/**
 * The new sub-tasks of a task, which are sent one after the other. Without a network they wait. One that got no answer is
 * sent again by the person alone, or there may be two.
 */
export function useNewSubTasks(taskId: number): {
  list: readonly NewSubTask[]
  add(name: string): void
  again(one: NewSubTask): void
  drop(one: NewSubTask): void
} {
  const plan = usePlanStore()
  const key = `${unsentKey}task/${taskId}/subTasks`
  if (!unsent.has(taskId)) {
    const kept = personal.get<NewSubTask[]>(key) ?? []
    // The app was closed before the answer.
    unsent.set(
      taskId,
      kept.map((one) => (one.after === undefined ? one : { trouble: noAnswer, ...one })),
    )
  }
  const all = unsent.get(taskId)!
  const save = () => personal.set(key, all.length ? all : undefined)

  function drop(one: NewSubTask) {
    if (all.includes(one)) all.splice(all.indexOf(one), 1)
    save()
  }

  // The server's own may be there before the answer, or without any.
  const hasArrived = ({ name, after = Infinity }: NewSubTask) =>
    plan.subTasksOf(taskId).some((task) => task.id > after && task.name === name)
  watch(
    () => all.filter(hasArrived),
    (there) => there.forEach(drop),
    { immediate: true },
  )

  async function sendOne(one: NewSubTask) {
    one.after = Math.max(0, ...plan.subTasksOf(taskId).map(({ id }) => id))
    save()
    try {
      await plan.taskAddSub({ name: one.name, taskId })
      drop(one)
      toast('添加成功')
      void plan.updateTaskList()
    } catch (failure) {
      const isLost = failure instanceof NoReply
      one.trouble = isLost ? noAnswer : whyOf(failure)
      save()
      if (isLost) void look()
    }
  }

  /** Whether it has arrived all the same. */
  const look = async () => {
    await untilOnline()
    await plan.getTaskForParent(taskId).catch((failure) => console.warn('No sub-tasks:', failure))
  }

  async function send() {
    if (sending.has(taskId)) return
    sending.add(taskId)
    const same = thisLogin()
    const next = () => all.find(({ trouble }) => !trouble)
    while (next()) {
      await untilOnline()
      if (!same()) return
      const one = next()
      if (one) await sendOne(one)
    }
    sending.delete(taskId)
  }

  void send()
  return {
    list: all,
    add(name) {
      all.push({ name, page: pageHere() })
      save()
      void send()
    },
    again(one) {
      one.trouble = undefined
      one.after = undefined
      void send()
    },
    drop,
  }
}
