import type { Kind } from '../kinds'

const QvSwitch = () => import('./index.vue')

export default {
  switch: { form: QvSwitch, cell: QvSwitch },
} satisfies Record<string, Kind>
