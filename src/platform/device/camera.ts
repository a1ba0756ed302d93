import { keepFile } from '../files'
import { media, whileAsking } from './permissions'
import { toBlob } from './shrink'

export type Facing = 'front' | 'back'

/** A camera whose picture runs in a `<video>` of the page. */
export interface LiveCamera {
  readonly facing: Facing
  /** Changes between the front and the rear camera. */
  switch(): Promise<void>
  /** Whether this camera has a lamp. */
  hasLight(): boolean
  light(on: boolean): Promise<void>
  /** Takes the picture of this moment and answers with its local path. */
  photo(): Promise<string>
  /** Frees the camera. */
  stop(): void
}

// The lamp is in no type description yet.
interface Lamp {
  torch?: boolean
}

/** Shows the camera live. Rejects with a sentence when there is none, or when it may not be used. */
export async function liveCamera(video: HTMLVideoElement, facing: Facing = 'back'): Promise<LiveCamera> {
  let stream: MediaStream | undefined
  let stopped = false
  const track = () => stream?.getVideoTracks()[0]
  const free = () => stream?.getTracks().forEach((one) => one.stop())

  async function open(next: Facing) {
    // Many phones open only one camera at a time.
    free()
    const ideal = { width: { ideal: 1920 }, height: { ideal: 1080 } }
    stream = await whileAsking(['android.permission.CAMERA'], () =>
      media().getUserMedia({ video: { facingMode: next === 'front' ? 'user' : 'environment', ...ideal } }),
    )
    if (stopped) free()
    facing = next
    video.playsInline = true
    video.muted = true
    video.srcObject = stream
    // People know their own face from the mirror; the photo shows it as others see it.
    video.style.transform = next === 'front' ? 'scaleX(-1)' : ''
    await video.play()
  }

  await open(facing).catch((failure: Error) => {
    throw new Error(reasons[failure.name] ?? failure.message, { cause: failure })
  })

  return {
    get facing() {
      return facing
    },
    switch: () => open(facing === 'front' ? 'back' : 'front'),
    hasLight: () => !!(track()?.getCapabilities?.() as Lamp | undefined)?.torch,
    async light(on) {
      const lamp: MediaTrackConstraintSet & Lamp = { torch: on }
      await track()?.applyConstraints({ advanced: [lamp] })
    },
    async photo() {
      const canvas = document.createElement('canvas')
      canvas.width = video.videoWidth
      canvas.height = video.videoHeight
      canvas.getContext('2d')!.drawImage(video, 0, 0)
      return keepFile(await toBlob(canvas, 'image/jpeg'))
    },
    stop() {
      stopped = true
      free()
      video.srcObject = null
    },
  }
}

const reasons: Record<string, string> = {
  NotAllowedError: '没有摄像头权限，请在手机或浏览器的设置里打开',
  NotFoundError: '没有找到摄像头',
  NotReadableError: '摄像头正被其他应用使用',
  OverconstrainedError: '没有找到摄像头',
}
