import type { Kind } from '../kinds'

const QvUploadFile = () => import('./index.vue')

const files: Kind = {
  group: true,
  holds: 'list',
  form: QvUploadFile,
  cell: QvUploadFile,
  detail: QvUploadFile,
  list: QvUploadFile,
}

export default { uploadFile: files, uploadImg: files } satisfies Record<string, Kind>
