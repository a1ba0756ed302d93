import { toast } from '../feedback'
import { isLocalFile, readFile } from '../files'
import { fetchFile, nameInAddress } from '../network'
import { offerToApps } from './offer'
import { viewPictures } from './overlays'
import { isIos } from './phone'
import { topPage } from '../pages/stack'

/** What a browser shows without running anything in it. A type with "+xml" is a page, whatever stands in front. */
const harmless = /^(application\/pdf|text\/plain|(video|audio)\/[^+;]+)(;|$)/

async function fileAt(address: string, name?: string): Promise<File> {
  if (!isLocalFile(address)) {
    const file = await fetchFile({ url: address })
    const nameless = /^(data|blob):/.test(address)
    const own = nameless ? `${Date.now()}.${file.type.replace(/^.*\/|\W.*$/g, '')}` : nameInAddress(address)
    return new File([file], name ?? own, { type: file.type })
  }
  const file = await readFile(address)
  if (!file) throw new Error('文件已不在手机上')
  return file
}

/** Lets the browser keep a file where the phone keeps its downloads. */
export function handOver(file: File, name = file.name) {
  const source = URL.createObjectURL(file)
  const link = document.createElement('a')
  link.href = source
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(source), 60_000)
}

/**
 * Saves a picture or a video, by its path or its address, where the phone shows its photos. Tells whether it is there:
 * an iPhone leads there by its list of apps, which can be closed. Rejects when it fails.
 */
export async function saveToAlbum(address: string, name?: string): Promise<boolean> {
  const file = await fileAt(address, name)
  const data = { files: [new File([file], name ?? file.name, { type: file.type })] }
  if (isIos && navigator.canShare?.(data)) return offerToApps(data)
  handOver(file, name)
  return true
}

/**
 * Opens a document, by its path or its address, with what the phone has for it. Whoever has gone on while it came finds
 * it among their downloads. Rejects when it can't be fetched or opened.
 */
export async function openDocument(address: string, name?: string): Promise<void> {
  const page = topPage()
  const file = await fileAt(address, name)
  const isHere = topPage() === page
  if (isHere && file.type.startsWith('image/')) return void viewPictures([{ address, name: file.name }])
  const source = isHere && harmless.test(file.type) ? URL.createObjectURL(file) : undefined
  // A browser may refuse a new window when the download took long.
  if (source && window.open(source)) return
  handOver(file, name)
  toast('已下载，请在手机的下载里打开')
}
