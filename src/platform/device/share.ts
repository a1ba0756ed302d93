import { toast } from '../feedback'
import { readFile } from '../files'
import { saveToAlbum } from './documents'
import { offerToApps } from './offer'
import { copyText } from './phone'

export interface Shared {
  title?: string
  text?: string
  url?: string
  /** The local path of a picture or a file. */
  file?: string
}

/** Offers something to the phone's other apps. Where it can't, the file is saved or the text copied, to be sent by hand. */
export async function share({ file, ...words }: Shared): Promise<void> {
  const sent = file ? await readFile(file) : undefined
  const data: ShareData = { ...words, ...(sent && { files: [sent] }) }
  if (navigator.canShare?.(data)) await offerToApps(data)
  else if (file) {
    await saveToAlbum(file)
    toast('图片已保存，请到微信等应用中发送')
  } else {
    await copyText([words.title, words.text, words.url].filter(Boolean).join('\n'))
    toast('已复制，请到微信等应用中粘贴')
  }
}
