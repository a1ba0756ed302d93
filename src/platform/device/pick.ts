import { actionSheet, toast } from '../feedback'
import { keepFile } from '../files'
import type { Facing } from './camera'
import { isHeic, shrink, type Crop } from './shrink'

export interface ChosenFile {
  /** The local path. */
  path: string
  name: string
  size: number
  type: string
}

export interface PictureChoice {
  /** How many at most; one unless told otherwise. */
  count?: number
  /** Leaves out the question where from. */
  from?: 'camera' | 'album'
  /** Which camera opens; the rear one unless told otherwise. */
  facing?: Facing
  /** Takes the picture as it is; otherwise it is made small enough for a poor connection. */
  original?: boolean
  /** Cuts the middle out, at this size in pixels. */
  crop?: Crop
}

/** Opens the phone's own chooser. Nothing was chosen: an empty list. */
export function pick(accept: string, multiple: boolean, camera?: Facing | false): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = multiple
    if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
    input.hidden = true
    const end = () => {
      input.remove()
      removeEventListener('pointerdown', end, true)
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', end)
    input.addEventListener('cancel', end)
    // Older browsers don't tell; whoever taps the page again has left the chooser.
    addEventListener('pointerdown', end, true)
    // Some phones forget an input that stands nowhere while their camera is open.
    document.body.append(input)
    input.click()
  })
}

async function askSource(camera: string): Promise<'camera' | 'album' | undefined> {
  const choice = await actionSheet({ actions: [{ name: camera }, { name: '从相册选择' }] })
  return choice === undefined ? undefined : choice === 0 ? 'camera' : 'album'
}

const keep = async (file: File): Promise<ChosenFile> => ({
  path: await keepFile(file),
  name: file.name,
  size: file.size,
  type: file.type,
})

function firstOf(files: File[], count: number): File[] {
  if (files.length > count) toast(`最多选择${count}个，已取前${count}个`)
  return files.slice(0, count)
}

/** Takes or chooses pictures. */
export async function choosePictures(choice: PictureChoice = {}): Promise<ChosenFile[]> {
  const { count = 1, from = await askSource('拍照'), facing = 'back', original, crop } = choice
  if (!from || count < 1) return []
  const files = await pick('image/*', from === 'album' && count > 1, from === 'camera' && facing)
  const chosen: ChosenFile[] = []
  // One after the other: a cheap phone can't hold nine open pictures.
  for (const file of firstOf(files, count)) {
    const picture = original && !crop ? file : await shrink(file, crop)
    // This phone couldn't read it, and neither could those who are to see it.
    if (!original && isHeic(picture)) toast('暂时不支持heic格式的图片')
    else chosen.push(await keep(picture))
  }
  return chosen
}

/** Records or chooses a video. */
export async function chooseVideo(
  choice: { from?: 'camera' | 'album' } = {},
): Promise<ChosenFile | undefined> {
  const { from = await askSource('拍摄') } = choice
  const [file] = from ? await pick('video/*', false, from === 'camera' && 'back') : []
  return file && keep(file)
}

/** Chooses files of any kind, or of those that `accept` lists like an `<input>` does. */
export async function chooseFiles({ count = 1, accept = '' } = {}): Promise<ChosenFile[]> {
  return Promise.all(firstOf(await pick(accept, count > 1), count).map(keep))
}
