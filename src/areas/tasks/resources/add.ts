import { reactive } from 'vue'
import { useTyped } from '@/composables/draft'
import { onBack, readJson, useAnswer, useAsk, usePage } from '@/platform/pages'
import type { TaskResource } from '@/store/modules/plan'

/** Returns what lets somebody compose a resource, which is put behind the others. */
export const useNewResource = (rows: () => TaskResource[]) =>
  useAsk('/pages/news/task/addNewResoureConfig', (resource: TaskResource) => rows().push(resource))

/** The resources of a task that is being written, on a page of their own. Its form gets them back. */
export function useLentResources() {
  const { taskResourceList } = usePage().query
  const answer = useAnswer<TaskResource[]>()
  const lent = useTyped(reactive({ rows: readJson<TaskResource[]>(taskResourceList) ?? [] }))
  onBack(() => answer(lent.rows))
  return lent
}
