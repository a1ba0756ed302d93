/*
 * Stores the first uploaded file and returns its URL, and serves files below /sample/smartsite/;
 * an upload without a file is refused, an unknown name gets a 404.
 */
import { answers, refuse, type Ask } from '../answers.ts'
import { sendFile, storeFile } from '../site/files.ts'

function keep({ files: [sent] }: Ask) {
  if (!sent) return refuse('没有收到文件')
  return { success: true, fileUrl: storeFile(sent), originalFilename: sent.name }
}

export default answers({
  'POST /apix/oss/fileUpload': keep,
  'POST /apix/oss/zipFileUpload': keep,
  'GET /sample/smartsite/:name': ({ params }) =>
    sendFile(`/sample/smartsite/${params.name}`) ?? refuse('文件不存在', 404),
})
