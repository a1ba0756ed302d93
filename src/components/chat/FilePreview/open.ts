import { modalWarning } from '@/functions/modals'
import { openOverlay } from '@/platform/overlay'
import { keepFile } from '@/platform/files'
import type { ChosenFile } from '@/platform/device'
import FileSheet from './FileSheet.vue'

/** The files of a drop or a paste. Folders are refused. */
export function filesIn(data: DataTransfer | null, deed: '拖拽' | '粘贴'): File[] {
  const isFolder = (item: DataTransferItem) => item.webkitGetAsEntry()?.isDirectory
  if (![...(data?.items ?? [])].some(isFolder)) return [...(data?.files ?? [])]
  void modalWarning(`暂不支持${deed}文件夹。`)
  return []
}

/** Shows files that were pasted or dropped, and gives them once it is confirmed that they are to be sent. */
export async function confirmFiles(files: readonly File[]): Promise<ChosenFile[]> {
  const sends = await openOverlay<boolean>(FileSheet, { files }).result
  if (!sends) return []
  return Promise.all(
    files.map(async (file) => ({
      path: await keepFile(file),
      name: file.name,
      size: file.size,
      type: file.type,
    })),
  )
}
