import { personal } from '@/session'
import type { FormConf, ListConf } from '@/utils/api/formConf'
import type { ModelConfig } from '@/utils/api/models'
import type { Profile } from './defaults'

/** The form of a model. A model without one has an empty form. */
export const formOf = ({ formData }: ModelConfig): FormConf => ({
  fields: [],
  ...(JSON.parse(formData || '{}') as Partial<FormConf>),
})

/** The list of a model; the phone's own comes before the one for desks. */
export const listOf = ({ appColumnData, columnData }: ModelConfig): ListConf => ({
  columnList: [],
  btnsList: [],
  columnBtnsList: [],
  customBtnsList: [],
  ...(JSON.parse(appColumnData || columnData || '{}') as Partial<ListConf>),
})

/** What the plan server told of the person, for fields that begin with it. */
export const profile = () => personal.get<Profile>('userInfo') ?? {}
