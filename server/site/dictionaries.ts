/*
 * Holds fixed lists of options and finds a list by its id, or the text of one option by the
 * option's id alone.
 */
import type { Dictionary } from '@/utils/api/forms'

/**
 * An option's id is the list's id followed by its place, counted from 1: the third text of list
 * '32' gets '323'. Inserting a text before others therefore shifts their ids, so new ones belong
 * at the end.
 */
const dictionary = (id: string, enCode: string, ...texts: string[]): Dictionary => ({
  id,
  enCode,
  isTree: 0,
  dictionaryList: texts.map((fullName, at) => ({
    id: `${id}${at + 1}`,
    enCode: `${enCode}${at + 1}`,
    fullName,
  })),
})

/** Lists that the office keeps for its forms. */
export const dictionaries: Dictionary[] = [
  dictionary('31', 'machine', '塔式起重机', '施工升降机', '物料提升机', '混凝土泵车', '挖掘机'),
  dictionary('32', 'visitReason', '业务洽谈', '检查指导', '材料送货', '参观学习', '其他'),
  dictionary('33', 'materialKind', '钢材', '木材', '水泥砂石', '防水材料', '机电材料', '劳保用品'),
]

export const dictionaryOf = (id: unknown) => dictionaries.find((one) => one.id === String(id))

/**
 * Searches all lists at once, which works only while no two options share an id.
 */
export const optionText = (id: unknown) =>
  dictionaries.flatMap(({ dictionaryList }) => dictionaryList ?? []).find((one) => one.id === String(id))
    ?.fullName
