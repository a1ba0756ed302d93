/*
 * Fetches the options of a field from a data interface or a dictionary, and keeps the answers per
 * loader. A field's source settings and parameters form the key, so equal requests meet in one
 * promise, even while it is still pending.
 */
import { useBaseStore } from '@/store/modules/base'
import { getDataInterfaceRes, getDictionaryDataSelector } from '@/utils/api/forms'
import type { FormField, Option, Parameter } from '@/utils/api/formConf'

async function ask({ __config__: config }: FormField, paramList: Parameter[]): Promise<Option[]> {
  const { dictionaryType = '', propsUrl = '', isSubTable } = config
  if (config.dataType === 'dynamic') {
    const { data } = await getDataInterfaceRes(propsUrl, { paramList })
    // An interface may answer with something other than a list, which then counts as no options.
    return Array.isArray(data) ? (data as Option[]) : []
  }
  // Rows come and go, so their dictionaries are kept.
  if (isSubTable) return useBaseStore().getDicDataSelector(dictionaryType)
  return (await getDictionaryDataSelector(dictionaryType)).data?.list ?? []
}

/** The options don't stand in the design. */
export const loadsOptions = ({ __config__: { dataType, dictionaryType, propsUrl } }: FormField) =>
  (dataType === 'dictionary' && !!dictionaryType) || (dataType === 'dynamic' && !!propsUrl)

/** Loads options; many rows that ask the same share one answer. */
export function optionLoader() {
  const answers = new Map<string, Promise<Option[]>>()
  return (field: FormField, paramList: Parameter[], anew = false): Promise<Option[]> => {
    const { dataType, dictionaryType, propsUrl } = field.__config__
    // The order of `paramList` is part of the key: the same parameters in another order are asked
    // for separately.
    const key = JSON.stringify([dataType, dictionaryType, propsUrl, paramList])
    const known = answers.get(key)
    if (known && !anew) return known
    const answer = ask(field, paramList)
    answers.set(key, answer)
    const forget = () => answers.delete(key)
    // Empty and failed answers are dropped, so the next call asks again. The caller still gets the
    // rejection through `answer`.
    answer.then((options) => options.length || forget(), forget)
    return answer
  }
}
