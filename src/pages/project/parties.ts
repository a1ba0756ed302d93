import { isCreditCode } from '@/functions/creditCode'
import type { PartyForm, ResponsibleParty } from '@/utils/api/projects'

export type Kind = Pick<PartyForm, 'text1' | 'type'>

/** The parties that answer for a project. The first two are always there. */
const kinds: Kind[] = [
  { text1: '施工单位', type: 'qj6540af11ab126418ca3caa68' },
  { text1: '建设单位', type: 'qj6540af11ab126418ca3caa69' },
  { text1: '设计单位', type: 'qj6540af11ab126418ca3caa6b' },
  { text1: '监理单位', type: 'qj6540af11ab126418ca3caa6a' },
  { text1: '勘察单位', type: 'qj6540af11ab126418ca3caa6c' },
]
export const fixed = 2

const blank = { name: '', businessLicense: '', bint: false, tint: false }

/** What a new form begins with: the credit codes of these must pass the check. */
export const firstParties = (): PartyForm[] =>
  kinds.slice(0, fixed).map((kind) => ({ ...kind, ...blank, error: true }))

/** One that was added counts as right until its code is checked. */
export const newParty = (kind: Kind): PartyForm => ({ ...kind, ...blank, error: false })

export const storedParty = ({ type, typeId, name, businessLicense }: ResponsibleParty): PartyForm => ({
  ...{ text1: type, type: typeId, name: name ?? '', businessLicense: businessLicense ?? '' },
  ...{ bint: true, tint: true, error: false },
})

/** The kinds that can still be added. */
export const kindsBeside = (parties: readonly PartyForm[]): Kind[] =>
  kinds.filter(({ type }) => !parties.some((party) => party.type === type))

export function checkcompany(party: PartyForm) {
  party.bint = true
  party.error = !isCreditCode(party.businessLicense)
}
