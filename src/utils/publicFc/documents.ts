import { openDocument, saveToAlbum, viewPictures } from '@/platform/device'
import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { readFile, removedSince } from '@/platform/files'
import { download, NoReply, online } from '@/platform/network'

const kinds = {
  image: ['png', 'jpg', 'jpeg', 'bmp', 'gif'],
  txt: ['txt'],
  excel: ['xls', 'xlsx'],
  word: ['doc', 'docx'],
  pdf: ['pdf'],
  ppt: ['ppt', 'pptx'],
  video: ['mp4', 'm2v', 'mkv', 'rmvb', 'wmv', 'avi', 'flv', 'mov', 'm4v'],
  radio: ['mp3', 'wav'],
}

export type FileKind = keyof typeof kinds | 'other'

/** The kind of a file by the ending of its name; false when it ends without one. */
export function getFileType(name: string | undefined): FileKind | false {
  const ending = name?.split('.').at(-1)?.toLowerCase()
  if (!ending) return false
  const found = Object.entries(kinds).find(([, endings]) => endings.includes(ending))
  return found ? (found[0] as FileKind) : 'other'
}

export const previewImagesolo = (address: string) => viewPictures([address])

export const previewImages = (addresses: readonly string[], current: number | string) =>
  viewPictures(addresses, current)

/** Opens a document by its address or its local path, or says why it can't. */
export async function onOpenDoc(address: string): Promise<void> {
  try {
    await openDocument(address)
  } catch (failure) {
    toast(reasonOf(failure, '文件打开失败'))
  }
}

export const plusOpenFile = ({ filePath }: { filePath: string }) => onOpenDoc(filePath)

/** Hands a picture that is a `data:` address over as a download. */
export const h5SaveBase64Img = ({ base64 }: { base64: string }) => saveToAlbum(base64, `${Date.now()}.png`)

/** The same for the phone's album, with word of how it went. */
export async function plusSaveBase64Img(picture: { base64: string }): Promise<void> {
  try {
    if (await h5SaveBase64Img(picture)) toast('图片保存成功')
  } catch {
    toast('图片保存失败')
  }
}

/** A path made of the whole address: two files of one name are two. A local path never holds "http". */
const pathFor = (address: string) =>
  '_doc/' + encodeURIComponent(address).replace(/http/gi, (word) => `%${word.charCodeAt(0).toString(16)}ttp`)

/** Downloads, and tries again twice when the connection breaks off: on a building site it soon comes back. */
async function downloadTo(path: string, url: string, tries = 3): Promise<string> {
  const isLate = removedSince()
  try {
    return await download({ url, path, silence: 120_000 })
  } catch (failure) {
    const broken = failure instanceof NoReply && failure.reason === 'unreachable' && online.value
    if (!broken || tries === 1) throw failure
    await new Promise((resolve) => setTimeout(resolve, 10_000))
    if (isLate()) throw failure
    return downloadTo(path, url, tries - 1)
  }
}

/** The local path of a file that is downloaded once and then lies on the phone. */
export async function plusDownload({ onlinePath }: { onlinePath: string }): Promise<string> {
  const path = pathFor(onlinePath)
  return (await readFile(path)) ? path : whileLoading(downloadTo(path, onlinePath))
}
