import { pictureSides, type Sides } from '@/platform/device'
import { readFile } from '@/platform/files'

const videoSides = (source: string) =>
  new Promise<Sides>((resolve, reject) => {
    const video = document.createElement('video')
    video.preload = 'metadata'
    video.onloadedmetadata = () => resolve({ width: video.videoWidth, height: video.videoHeight })
    video.onerror = reject
    video.src = source
  })

/** The sides of a picture or a video on the phone, in pixels; none where nobody can tell. */
export async function sidesOf(path: string): Promise<Sides | undefined> {
  const file = await readFile(path)
  const measure = file?.type.startsWith('image/') ? pictureSides : videoSides
  if (!file || !/^(image|video)\//.test(file.type)) return undefined
  const source = URL.createObjectURL(file)
  return measure(source)
    .catch(() => undefined)
    .finally(() => URL.revokeObjectURL(source))
}
