import { answers, file, refuse, type Ask } from '../answers.ts'
import { fileAt, storeFile } from '../site/files.ts'

function keep({ files: [sent] }: Ask) {
  if (!sent) return refuse('没有收到文件')
  return { success: true, fileUrl: storeFile(sent), originalFilename: sent.name }
}

export default answers({
  'POST /apix/oss/fileUpload': keep,
  'POST /apix/oss/zipFileUpload': keep,
  'GET /sample/smartsite/:name': ({ params }) => {
    const stored = fileAt(`/sample/smartsite/${params.name}`) ?? refuse('文件不存在', 404)
    // Whatever people upload, it runs nothing.
    return file(stored.type, stored.bytes, { 'content-security-policy': "script-src 'none'" })
  },
})
