import { path, post, read, request } from '../request'

/* The forms that the office designs: each is a model with records of its own. */

export interface ModelConfig {
  /** The id of the model's menu entry. */
  id: string
  moduleId?: string
  /** 1 a form alone, 2 a list of records, 4 a list that is only read. */
  webType?: number
  fullName?: string
  isPreview?: unknown
  enableFlow?: number
  flowId?: string
  /** The form and the lists, each as JSON text; the app's own list comes before the other. */
  formData: string
  appColumnData?: string
  columnData?: string
}

/** What somebody may use of a model, by the id of its menu entry. */
export interface ModelPermissionEntry {
  modelId: string
  /** "btn_edit", or the value of a button of its own. */
  button?: { enCode: string }[] | null
  column?: { enCode: string }[] | null
  /** The full names of fields. */
  form?: { enCode: string }[] | null
}

export const getPermissionList = () =>
  read.get<ModelPermissionEntry[] | null>('/app-api/model/permissionList')

export interface ModelListQuery {
  currentPage: number
  pageSize: number
  menuId: string
  sidx?: string
  keyword?: string
  /** The values searched for, as JSON text. */
  queryJson?: string
}

export interface ModelForm {
  id?: string
  /** The values of the fields, as JSON text. */
  data: string
  /** Who decides about the record, where it runs through a flow. */
  examineFlowData?: unknown
}

export const getConfigData = (modelId: string, type = '') =>
  read.get<ModelConfig | null>(path`/erp-api/visualdev/OnlineDev/${modelId}/Config`, { type })

/** A page of records; each has its values beside its `id` and `flowState`. */
export const getModelList = <T>(modelId: string, query: ModelListQuery) =>
  read.post<{ list: T[] }>(path`/erp-api/visualdev/OnlineDev/${modelId}/List`, query, { load: false })

export const getModelInfo = (modelId: string, id: string) =>
  read.get<{ id: string; data: string }>(path`/erp-api/visualdev/OnlineDev/${modelId}/${id}`)

export const createModel = (modelId: string, form: ModelForm) =>
  post(path`/erp-api/v3/visualdev/OnlineDev/${modelId}`, form)

export const updateModel = (modelId: string, form: ModelForm & { id: string }) =>
  request({ url: path`/erp-api/v3/visualdev/OnlineDev/${modelId}/${form.id}`, method: 'PUT', data: form })

/** `ids` are the `f_flow_task_id` of the records. */
export const deteleModel = (records: { flowId: string; ids: string[] }, modelId: string) =>
  post(path`/erp-api/visualdev/OnlineDev/batchDelete/${modelId}`, records)
