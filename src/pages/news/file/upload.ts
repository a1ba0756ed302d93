/*
 * Lets a person choose a picture or a video and uploads it into a folder. The size is checked
 * first, then a clash of names is settled, and after that the file goes out. The answer passes
 * three checks before the store gets the new record. Each refusal is told here, and the function
 * then ends without throwing.
 */
import { apiUrl } from '@/functions/addresses'
import { messageError, modalWarning } from '@/functions/modals'
import { bytesToSize, getFileName, isJson } from '@/functions/values'
import { choosePictures, chooseVideo, type ChosenFile } from '@/platform/device'
import { actionSheet, whileLoading } from '@/platform/feedback'
import { upload } from '@/platform/network'
import { forThisLogin } from '@/session'
import { uploadHeaders, usePlanStore, type FileRecord } from '@/store/modules/plan'

/** Asks what becomes of a file whose name is taken: 1 replaces the other one; none gives up. */
async function coverOf(name: string, files: readonly FileRecord[]): Promise<0 | 1 | undefined> {
  if (!files.some((file) => getFileName(file) === name)) return 0
  const actions = [{ name: '替换' }, { name: '保留两者' }]
  const choice = await actionSheet({ title: `文件 ${name} 已存在，是否替换？`, actions })
  // The first entry has index 0 and gives 1, the second gives 0. A closed sheet stays undefined,
  // apart from both.
  return choice === undefined ? undefined : choice === 0 ? 1 : 0
}

async function send({ path, name, size }: ChosenFile, pid: number, files: readonly FileRecord[]) {
  const plan = usePlanStore()
  // The limit counts in units of 1024 * 1024 bytes. If it is missing or 0, 1000 applies, which
  // makes 1048576000 bytes.
  const largest = (plan.systemConfig?.file_upload_limit || 1000) * 1024 * 1024
  if (size > largest) {
    const content = `文件 ${name} 太大，不能超过：${bytesToSize(largest)}。`
    return modalWarning({ title: '超出文件大小限制', content })
  }
  const cover = await coverOf(name, files)
  // Compared with undefined, because 0 is a proper answer that goes on to the upload.
  if (cover === undefined) return undefined
  const url = apiUrl(`file/content/upload?pid=${pid}&cover=${cover}`)
  const sending = forThisLogin(upload({ url, headers: uploadHeaders(), file: path, field: 'files' }))
  const { status, body } = await whileLoading(sending, '上传中...')
  // The transfer can fail by its status, by a body that isn't JSON, or by the code inside the
  // body. The body is read as a record after the first two are ruled out.
  if (status !== 200) return messageError(`上传失败，状态码: ${status}`)
  if (!isJson(body)) return messageError('解析返回数据失败')
  const { code, msg, data } = body as { code: number; msg?: string; data: FileRecord }
  if (code !== 200) return modalWarning({ title: '上传失败', content: `文件 ${name} 上传失败，${msg ?? ''}` })
  await plan.saveFile(data)
  messageError(`“${data.name}”上传成功`)
}

/** Chooses a picture or a video and puts it into a folder that holds these files. */
export async function addFile(kind: 'picture' | 'media', pid: number, files: readonly FileRecord[]) {
  // The single video is wrapped in a list so that both kinds unpack alike. Without a choice `file`
  // is undefined and nothing is sent.
  const [file] = kind === 'picture' ? await choosePictures({ original: true }) : [await chooseVideo()]
  if (file) await send(file, pid, files)
}
