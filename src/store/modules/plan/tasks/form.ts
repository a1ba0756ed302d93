import { reactive } from 'vue'

/** A material, a machine or a person that a task needs. */
export interface TaskResource {
  resourceId: string | number
  /** "M" material, "J" machinery, "P" personnel. */
  resourceType: string
  name: string
  category: string
  unit: string
  specifications: string
  /** Both stand as they were typed until they are sent. */
  unitPrice: number | string
  number: number | string
  startTime: string
  endTime: string
  /** What it costs in all. */
  aumount: number
}

/** What the task needs that is being written. */
export const resourceParamList = reactive<TaskResource[]>([])

export const addResourceParamList = (resource: TaskResource) => void resourceParamList.push(resource)
export const deleteResourceParam = (index: number) => void resourceParamList.splice(index, 1)
export const deleteAllResourceParam = () => void resourceParamList.splice(0)
