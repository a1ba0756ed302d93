import type { Kind } from '../kinds'

const QvUserSelect = () => import('./index.vue')

const people: Kind = { form: QvUserSelect, cell: QvUserSelect, search: QvUserSelect }

export default { userSelect: { ...people, emptyList: 'several' }, usersSelect: people } satisfies Record<
  string,
  Kind
>
