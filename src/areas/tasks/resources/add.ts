import { useAsk } from '@/platform/pages'
import type { TaskResource } from '@/store/modules/plan'

/** Returns what lets somebody compose a resource, which is put behind the others. */
export const useNewResource = (rows: () => TaskResource[]) =>
  useAsk('/pages/news/task/addNewResoureConfig', (resource: TaskResource) => rows().push(resource))
