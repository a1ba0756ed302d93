import { reactive } from 'vue'

/* What the pages share through which somebody writes a task. */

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

export const resourceParamList = reactive<TaskResource[]>([])

export const addResourceParamList = (resource: TaskResource) => void resourceParamList.push(resource)
export const deleteResourceParam = (index: number) => void resourceParamList.splice(index, 1)
export const deleteAllResourceParam = () => void resourceParamList.splice(0)

/** A function of the workbench whose records can be linked to a task. */
export interface RelatedMenu {
  id: string
  title?: string
  relatedFunctionsType: 'erp' | 'oa'
  modelId?: string
}

/** An approval or a record of a form that is linked to a task. */
export interface RelatedFunction {
  id?: string
  type: 'erp' | 'oa'
  menuId: string
  recordTitle: string
  menuTitleField: string
  modelId?: string
  formId?: string
  flowId?: string
  examineId?: string
  examineRecordId?: string
}

interface Relation {
  /** Somebody is picking records now. */
  isRelation: boolean
  /** Where the picking began: on a task, or on a new one. */
  type: '' | 'detail' | 'add'
  menuItem: Partial<RelatedMenu>
  menuList: RelatedMenu[]
  /** The fields that make up a record's title, by function. */
  titleList: { menuId: string; columnList: string[] }[]
  selectData: RelatedFunction[]
  storageSelected: Record<string, unknown>[]
}

const noRelation = (): Relation => ({
  isRelation: false,
  type: '',
  menuItem: {},
  menuList: [],
  titleList: [],
  selectData: [],
  storageSelected: [],
})

export const relation = reactive(noRelation())

export function clearTaskForm() {
  deleteAllResourceParam()
  Object.assign(relation, noRelation())
}
