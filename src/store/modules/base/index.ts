import { defineStore } from 'pinia'
import { thisLogin } from '@/session'
import * as directories from '@/utils/api/directories'
import * as forms from '@/utils/api/forms'
import { statusMap, type Status } from './statusMap'

/** Asks a server once in a login. What is empty, or didn't come, is asked for again. */
function kept<T>(ask: () => Promise<readonly T[] | null | undefined>): () => Promise<readonly T[]> {
  let answer: Promise<readonly T[]> | undefined
  let same = thisLogin()
  return () => {
    if (answer && same()) return answer
    same = thisLogin()
    const asked = ask().then((list) => list ?? [])
    const forget = () => void (answer === asked && (answer = undefined))
    asked.then((list) => list.length || forget(), forget)
    return (answer = asked)
  }
}

/** What forms choose from: the office's dictionaries and the company's directories. They go with the login. */
export const useBaseStore = defineStore('base', () => {
  const getDictionaryDataAll = kept(async () => (await forms.getDictionaryDataAll()).data?.list)
  return {
    getDictionaryDataAll,
    /** The options of a dictionary; none when there is no such one. */
    async getDicDataSelector(id?: string) {
      if (!id) return []
      const all = await getDictionaryDataAll()
      return all.find((one) => String(one.id) === String(id))?.dictionaryList ?? []
    },
    getOrganizeTree: kept(async () => (await directories.getOrganizeSelector()).data?.list),
    getDepartmentTree: kept(async () => (await directories.getDepartmentSelector()).data?.list),
    getPositionTree: kept(async () => (await directories.getPositionSelector()).data?.list),
    getRoleTree: kept(async () => (await directories.getRoleSelector()).data?.list),
    getGroupTree: kept(async () => (await directories.getGroupSelector()).data),
    /** How an approval's state looks; a code that nobody knows shows nothing. */
    calcStatus: (code: unknown): Partial<Status> => statusMap[String(code)] ?? {},
  }
})
