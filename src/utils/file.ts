import { isPicture } from '@/functions/values'
import { openDocument, viewPictures } from '@/platform/device'
import { toast, whileLoading } from '@/platform/feedback'
import { download } from '@/platform/network'
import { forThisLogin, token } from '@/session'
import { officeFile, type OaFileRecord } from './api/officeFiles'
import { isOurs } from './request'

/** Opens a file of an approval: a picture in the app, all others with what the phone has for them. */
export async function downloadFile(file?: Partial<OaFileRecord> | null): Promise<void> {
  const { url, name } = file ?? {}
  if (!url) return toast('文件下载失败')
  const address = officeFile(url)
  if (isPicture(name ?? '')) return viewPictures([{ address, name: name ?? undefined }])
  try {
    const headers = isOurs(address) ? { Token: token(), 'Client-Type': 'app' } : undefined
    const fetched = download({ url: address, headers, name: name ?? undefined })
    await openDocument(await forThisLogin(whileLoading(fetched, '正在加载..')))
  } catch {
    toast('文件下载失败')
  }
}
