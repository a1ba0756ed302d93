import type { InjectionKey } from 'vue'

/** Fields that are linked to records of the company: by what these are named, and known. */
export const records: Record<string, { label: string; id: string } | undefined> = {
  business_type: { label: 'flowName', id: 'flowId' },
  business_status: { label: 'settingName', id: 'settingId' },
  category: { label: 'name', id: 'categoryId' },
  receivables_plan: { label: 'num', id: 'receivablesPlanId' },
  customer: { label: 'customerName', id: 'customerId' },
  contacts: { label: 'contactsName', id: 'contactsId' },
  business: { label: 'businessName', id: 'businessId' },
  contract: { label: 'num', id: 'contractId' },
}

/** Their value is a list that ends with the id. */
export const keepsId = (formType: string) => formType === 'category' || formType === 'receivables_plan'

/** What they offer is in none of their settings. */
export const isRemote = (formType: string) => !!records[formType] && !formType.startsWith('business_')

/** What they offer instead, by their kind. None where it couldn't be loaded. */
export type Offered = Readonly<Record<string, readonly Record<string, unknown>[] | undefined>>
export const offeredKey: InjectionKey<Offered> = Symbol('offered')
