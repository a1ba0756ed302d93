import { openLater } from '../overlay'
import type { CodeKind } from './codes'

/** Reads a QR code or a barcode, or `only` one of them, by the camera or out of a picture. None: the person left. */
export const scanCode = (only?: CodeKind) =>
  openLater<string>(
    async () => {
      const { codeReader } = await import('./codes')
      // What it needs besides is there before the camera starts.
      await codeReader(only)
      return import('./Scanner.vue')
    },
    { only },
  )

/** Plays a video in full, by its address or its local path. */
export const viewVideo = (address: string, name?: string) =>
  openLater<void>(() => import('./VideoPlayer.vue'), { address, name })

export interface ViewedPicture {
  /** An address, or a local path. */
  address: string
  name?: string
}

/** Shows pictures in full, beginning with one of them: by its place in the list, or by its address. */
export async function viewPictures(
  pictures: readonly (string | ViewedPicture)[],
  first: number | string = 0,
): Promise<void> {
  const list = pictures.map((picture) => (typeof picture === 'string' ? { address: picture } : picture))
  const at = typeof first === 'number' ? first : list.findIndex(({ address }) => address === first)
  if (list.length)
    await openLater(() => import('./PictureViewer.vue'), { pictures: list, first: Math.max(0, at) })
}
