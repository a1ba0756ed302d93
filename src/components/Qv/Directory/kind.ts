import type { Kind } from '../kinds'

const QvDirectory = () => import('./index.vue')

const directory: Kind = { form: QvDirectory, cell: QvDirectory, search: QvDirectory }

export default {
  organizeSelect: { ...directory, searched: 'list' },
  depSelect: directory,
  posSelect: directory,
  roleSelect: directory,
  groupSelect: directory,
  areaSelect: directory,
} satisfies Record<string, Kind>
