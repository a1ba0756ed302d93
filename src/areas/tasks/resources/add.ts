import { ask } from '@/platform/pages'
import type { TaskResource } from '@/store/modules/plan'

/** Lets somebody compose a resource, and puts it behind the others. */
export async function addResource(rows: TaskResource[]) {
  const resource = await ask<TaskResource>('/pages/news/task/addNewResoureConfig')
  if (resource) rows.push(resource)
}
