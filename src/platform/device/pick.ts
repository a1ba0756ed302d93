import { actionSheet, reasonOf, toast, whileLoading } from '../feedback'
import { keepFile, readFile } from '../files'
import type { Facing } from './camera'
import { isHeic, shrink, type Sides } from './shrink'

export interface ChosenFile {
  /** The local path. */
  path: string
  name: string
  size: number
  type: string
  /** A photo as the phone took it: `lighten` comes before it is shown or sent. */
  original?: boolean
}

export interface PictureChoice {
  /** How many at most; one unless told otherwise. */
  count?: number
  /** Leaves out the question where from. */
  from?: 'camera' | 'album'
  /** Which camera opens; the rear one unless told otherwise. */
  facing?: Facing
  /** Answers at once, with the pictures as they are; otherwise they are made small enough for a poor connection. */
  original?: boolean
  /** Cuts the middle out, at this size in pixels. */
  crop?: Sides
}

/** How long a photo may take from the phone's camera to the page. */
const delay = 5000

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
      removeEventListener('pointerdown', endSoon, true)
      resolve([...(input.files ?? [])])
    }
    const endSoon = () => void setTimeout(end, delay)
    input.addEventListener('change', end)
    input.addEventListener('cancel', end)
    // Older browsers don't tell. Whoever taps the page again has left the chooser, but what they took may be on its way.
    addEventListener('pointerdown', endSoon, true)
    // Some phones forget an input that stands nowhere while their camera is open.
    document.body.append(input)
    input.click()
  })
}

async function askSource(camera: string): Promise<'camera' | 'album' | undefined> {
  const choice = await actionSheet({ actions: [{ name: camera }, { name: '从相册选择' }] })
  return choice === undefined ? undefined : choice === 0 ? 'camera' : 'album'
}

const keep = async (file: File, path?: string): Promise<ChosenFile> => ({
  path: await keepFile(file, path),
  name: file.name,
  size: file.size,
  type: file.type,
})

/** Takes the first ones. `take` may say something else meanwhile, so what is left out is told after it. */
async function firstOf<T>(files: File[], count: number, take: (files: File[]) => Promise<T>): Promise<T> {
  const taken = await take(files.slice(0, count))
  if (files.length > count) toast(`最多选择${count}个，已取前${count}个`)
  return taken
}

const keepAll = (files: File[]) => Promise.all(files.map((file) => keep(file)))

/** Makes a photo small enough for a poor connection. What neither this phone nor others could show is refused. */
async function light(file: File, crop?: Sides): Promise<File> {
  const picture = await shrink(file, crop)
  if (isHeic(picture)) throw '暂时不支持heic格式的图片'
  return picture
}

/** Makes an original light, in its place. */
export async function lighten({ path }: ChosenFile): Promise<ChosenFile> {
  const file = await readFile(path)
  if (!file) throw '照片已不在手机上，请重新选择'
  return keep(await light(file), path)
}

async function lightOnes(files: File[], crop?: Sides): Promise<ChosenFile[]> {
  const chosen: ChosenFile[] = []
  // One after the other: a cheap phone can't hold nine open pictures.
  for (const file of files) {
    try {
      chosen.push(await keep(await light(file, crop)))
    } catch (failure) {
      toast(reasonOf(failure))
    }
  }
  return chosen
}

/** Takes or chooses pictures. */
export async function choosePictures(choice: PictureChoice = {}): Promise<ChosenFile[]> {
  const { count = 1, from = await askSource('拍照'), facing = 'back', original, crop } = choice
  if (!from || count < 1) return []
  const files = await pick('image/*', from === 'album' && count > 1, from === 'camera' && facing)
  return firstOf(files, count, async (files) =>
    original
      ? (await keepAll(files)).map((photo) => ({ ...photo, original }))
      : whileLoading(lightOnes(files, crop), '图片处理中'),
  )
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
  return firstOf(await pick(accept, count > 1), count, keepAll)
}
