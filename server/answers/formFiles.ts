/*
 * Stores attachments uploaded to forms, resolves a stored file's name to its URL, and returns the
 * seals asked for by id.
 */
import type { getSeals } from '@/utils/api/formFiles'
import type { getDownloadUrl } from '@/utils/api/forms'
import { answers, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { fileAt, storeFile } from '../site/files.ts'
import { seals } from '../site/seals.ts'

const home = '/sample/smartsite/'

function keep({ me, files: [sent] }: Ask) {
  if (!me || !sent) return refuse('没有收到文件')
  // The name is the URL without the home prefix, and the download call puts the prefix back, so a
  // name can be sent there as the id. This needs storeFile to return URLs below home.
  const url = storeFile(sent)
  return {
    name: url.slice(home.length),
    url,
    thumbUrl: url,
    fileExtension: url.split('.')[1] ?? '',
    fileSize: sent.bytes.length,
  }
}

/** Files and seals of the office's forms. */
export default answers({
  'POST /erp-api/file/Uploader/annex': keep,
  'POST /erp-api/file/Uploader/annexpic': keep,
  'GET /erp-api/file/Download/:kind/:id': ({ params }): ReplyTo<typeof getDownloadUrl> => {
    const url = home + params.id
    return fileAt(url) ? { url } : refuse('文件不存在')
  },
  'POST /erp-api/system/Signature/ListByIds': ({ body }): ReplyTo<typeof getSeals> => {
    // Anything but an array counts as no ids and yields no seals.
    const ids = Array.isArray(body.ids) ? body.ids.map(textOf) : []
    return { list: seals.filter(({ id }) => ids.includes(id)) }
  },
})
