import { computed, watch, type ComputedRef } from 'vue'
import { useLatest, type Latest } from '@/composables/latest'
import { toast } from '@/platform/feedback'
import { usePlanStore, type TaskRecord } from '@/store/modules/plan'
import { onMissed } from './news'

/** A task by its id: at once what the store has of it, and from then on whatever becomes of it. */
export function useTask(taskId: () => number): {
  task: ComputedRef<TaskRecord | undefined>
  loaded: Latest<number>
} {
  const plan = usePlanStore()
  const task = computed(() => plan.taskById(taskId()))
  const loaded = useLatest(
    async () => (await plan.getTaskOne({ taskId: taskId(), archived: 'all' })).data.id,
    taskId,
  )
  watch(
    () => loaded.failure,
    (reason) => reason && task.value && toast(reason),
  )
  onMissed(loaded.reload)
  return { task, loaded }
}
