/*
 * Keeps the files that go with approvals: takes an upload, finds one by its batch, deletes it and
 * sends its content. The list in `approvalFiles` is shared by all of these calls.
 */
import type { FileQueryOneByBatch } from '@/utils/api/officeFiles'
import { answers, refuse, textOf, type ReplyTo } from '../answers.ts'
import { approvalFiles, keepApprovalFile, shownFiles } from '../site/approvalFiles.ts'
import { sendFile } from '../site/files.ts'
import { ownerOf } from '../site/people.ts'

export default answers({
  'POST /oa-api/file/upload': ({ me, files: [sent], body }) => {
    const batchId = textOf(body.batchId)
    if (!me || !sent || !batchId) return refuse('没有收到文件')
    return shownFiles([keepApprovalFile(sent, batchId, body.type === 'img')])[0]
  },
  'POST /oa-api/file/queryOneByBatchId/:id': ({ me, params }): ReplyTo<typeof FileQueryOneByBatch> =>
    (me && shownFiles(approvalFiles.filter(({ batchId }) => batchId === params.id))[0]) ?? null,
  'POST /oa-api/file/deleteById/:id': ({ me, params }) => {
    const at = approvalFiles.findIndex(({ fileId }) => fileId === params.id)
    // The check for -1 must stay ahead of `splice`, which would otherwise remove the last file in
    // the list.
    if (!me || at < 0) refuse('文件不存在')
    approvalFiles.splice(at, 1)
  },
  // A picture in a page can only show its login in its address.
  'GET /oa-api/file/content/:id': ({ guest, params, query }) => {
    // Asks for `guest`, since reading `me` would refuse the request before the login in `c` is
    // looked at.
    if (!guest && !ownerOf(textOf(query.c))) refuse('请先登录', 401)
    const file = approvalFiles.find(({ fileId }) => fileId === params.id)
    return (file && sendFile(file.address)) ?? refuse('文件不存在', 404)
  },
})
