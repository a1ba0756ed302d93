import { loadKinds, type Mode } from '@/components/Qv/kinds'
import { personal } from '@/session'
import { usePlanStore } from '@/store/modules/plan'
import type { FormConf, ListConf } from '@/utils/api/formConf'
import { getConfigData, type ModelConfig } from '@/utils/api/models'
import type { Profile } from './defaults'
import { withinOf } from './fields'
import { fetchEngine } from './scripts/formScripts'

/** A design as the server keeps it. What its designer has emptied counts as not set, or a missing limit would be 0. */
const read = <T>(text?: string): Partial<T> =>
  JSON.parse(text || '{}', (key, value: unknown) => (key === 'defaultValue' ? value : (value ?? undefined)))

/** The form of a model. A model without one has an empty form. */
export const formOf = ({ formData }: ModelConfig): FormConf => ({
  fields: [],
  ...read<FormConf>(formData),
})

/** Fetches what draws the fields of a form, also those that only scripts show, and what runs these. */
export async function loadFields(conf: FormConf, ...modes: readonly Mode[]) {
  const kinds = withinOf(conf.fields).map(({ __config__: { qvKey } }) => qvKey)
  await Promise.all([loadKinds(kinds, ...modes), modes.includes('form') && fetchEngine(conf)])
}

/** The form of a model, ready to be drawn; none when there is no such model. */
export async function getForm(modelId: string, ...modes: readonly Mode[]) {
  const { data } = await getConfigData(modelId)
  if (!data) return undefined
  const conf = formOf(data)
  await loadFields(conf, ...modes)
  return { conf, name: data.fullName }
}

/** The list of a model; the phone's own comes before the one for desks. */
export const listOf = ({ appColumnData, columnData }: ModelConfig): ListConf => ({
  columnList: [],
  btnsList: [],
  columnBtnsList: [],
  customBtnsList: [],
  ...read<ListConf>(appColumnData || columnData),
})

/** What the plan server told of the person, for fields that begin with it. */
export const profile = () => personal.get<Profile>('userInfo') ?? {}

/** Right after the login it may still be on its way. Without an answer, people fill these fields in themselves. */
export const profileKnown = async () =>
  personal.get('userInfo') ||
  usePlanStore()
    .getUserInfo()
    .catch((reason: unknown) => console.warn('A form begins without its person:', reason))
