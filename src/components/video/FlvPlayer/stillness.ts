/** In seconds. A camera may have to be woken, and its first picture needs a good while on a poor connection. */
const patience = { first: 20, next: 10 }

/**
 * Calls `still` when a picture that should move has stood for too long, and `refused` when the phone wants a tap before
 * it plays, as iPhones do that save power. Ends when the answer is called.
 */
export function noticeStillness(video: HTMLVideoElement, still: () => void, refused: () => void): () => void {
  let position = video.currentTime
  let stood = 0
  let moved = false
  let waits = false
  const refuse = ({ name }: Error) => {
    if (name !== 'NotAllowedError') return
    waits = true
    refused()
  }
  const timer = setInterval(() => {
    const rests = video.currentTime === position
    moved ||= !rests
    position = video.currentTime
    waits &&= video.paused
    const may = waits || document.hidden || (video.controls && video.paused && moved)
    // The phone paused it, while something else was in front.
    if (video.paused && !may) video.play().catch(refuse)
    stood = rests && !may ? stood + 1 : 0
    if (stood >= (moved ? patience.next : patience.first)) still()
  }, 1000)
  return () => clearInterval(timer)
}
