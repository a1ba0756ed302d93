import type { Kind } from '../kinds'
import QvUserSelect from './index.vue'

const people: Kind = { form: QvUserSelect, cell: QvUserSelect, search: QvUserSelect }

export default { userSelect: people, usersSelect: people } satisfies Record<string, Kind>
