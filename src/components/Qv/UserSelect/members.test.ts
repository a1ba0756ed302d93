import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import { allowedFor } from './members'

const field = (qvKey: string, settings: Partial<FormField>): FormField => ({
  __config__: { qvKey },
  ...settings,
})

test.each<[qvKey: string, settings: Partial<FormField>, ids: string[] | undefined]>([
  ['userSelect', {}, undefined],
  ['userSelect', { selectType: 'custom', ableIds: ['5--user'] }, ['5--user']],
  ['userSelect', { selectType: 'role', ableRelationIds: 7 as unknown as [] }, ['7--role']],
  ['userSelect', { selectType: 'dep', ableRelationIds: ['d1', 'd2'] }, ['d1--department', 'd2--department']],
  ['userSelect', { selectType: 'pos' }, []],
  ['usersSelect', { selectType: 'role', ableIds: ['7--role'] }, ['7--role']],
])('%s with %o offers the members of %j', (qvKey, settings, ids) =>
  expect(allowedFor(field(qvKey, settings))).toEqual(ids),
)
