import type { Rule } from '@/components/form/FormFrame/rules'
import { isCreditCode } from '@/functions/creditCode'
import type { PartyForm, ResponsibleParty } from '@/utils/api/projects'

export type Kind = Pick<PartyForm, 'text1' | 'type'>

export const incomplete = '请全部填写'

/** The parties that answer for a project. The first two are always there. */
const kinds: Kind[] = [
  { text1: '施工单位', type: 'qj6540af11ab126418ca3caa68' },
  { text1: '建设单位', type: 'qj6540af11ab126418ca3caa69' },
  { text1: '设计单位', type: 'qj6540af11ab126418ca3caa6b' },
  { text1: '监理单位', type: 'qj6540af11ab126418ca3caa6a' },
  { text1: '勘察单位', type: 'qj6540af11ab126418ca3caa6c' },
]
export const fixed = 2

/** None is sent before its code has passed the check. */
const checked = { bint: true, tint: true, error: false }

export const newParty = (kind: Kind): PartyForm => ({ ...kind, name: '', businessLicense: '', ...checked })

export const firstParties = () => kinds.slice(0, fixed).map(newParty)

export const storedParty = ({ type, typeId, name, businessLicense }: ResponsibleParty): PartyForm => ({
  ...{ text1: type, type: typeId, name: name ?? '', businessLicense: businessLicense ?? '' },
  ...checked,
})

/** The kinds that can still be added. */
export const kindsBeside = (parties: readonly PartyForm[]): Kind[] =>
  kinds.filter(({ type }) => !parties.some((party) => party.type === type))

/** The field of its name; its code has the id of its kind. */
export const nameOf = ({ type }: Kind) => `${type} name`

export const partyRules = (parties: readonly PartyForm[]): Rule[] =>
  parties.flatMap((party): Rule[] => [
    [nameOf(party), !!party.name.trim(), `请输入${party.text1}名称`, incomplete],
    [party.type, isCreditCode(party.businessLicense), '请填写正确的统一社会信用代码', '请正确填写五方信息'],
  ])
