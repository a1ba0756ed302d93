/*
 * Works out the values of those form fields whose `qvKey` stands for something the system knows,
 * and returns them by field name, leaving the other fields out. A new record takes them from
 * `first`; with `before`, old values are kept and only the last change is written anew.
 */
import type { FormField } from '@/utils/api/formConf'
import { currentMembership } from './memberships.ts'
import type { Person } from './people.ts'
import { timeText } from './time.ts'

let lastNumber = 1032

/** What the system fills in: the number of a record, who wrote it and when, and who changed it last. */
export function systemValues(
  fields: readonly FormField[],
  me: Person,
  before?: Readonly<Record<string, unknown>>,
): Record<string, unknown> {
  const place = currentMembership(me)
  const first: Record<string, () => string | undefined> = {
    billRule: () => `JC-${++lastNumber}`,
    createUser: () => me.name,
    createTime: () => timeText(),
    currOrganize: () => place?.company.companyName,
    currDept: () => place?.department.departmentName,
    currPosition: () => place?.postName,
  }
  const later: typeof first = { modifyUser: () => me.name, modifyTime: () => timeText() }
  const known = fields.flatMap(({ __vModel__: name = '', __config__: { qvKey } }) => {
    if (before && later[qvKey]) return [[name, later[qvKey]()]]
    // An old value stops the function from being called, so saving a record again uses up no new
    // number. The first number given is JC-1033.
    return first[qvKey] ? [[name, before?.[name] ?? first[qvKey]()]] : []
  })
  return Object.fromEntries(known) as Record<string, unknown>
}
