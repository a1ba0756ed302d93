/** In seconds. A camera may have to be woken, and its first picture needs a good while on a poor connection. */
const patience = { first: 20, next: 10 }

function isSeen(video: HTMLVideoElement) {
  const { top, bottom } = video.getBoundingClientRect()
  return !document.hidden && bottom >= 0 && top <= innerHeight
}

/**
 * Calls `still` when a picture that should move has stood for too long, and `refused` when the phone wants a tap before
 * it plays, as iPhones do that save power. Ends when the answer is called.
 */
export function noticeStillness(video: HTMLVideoElement, still: () => void, refused: () => void): () => void {
  let position = video.currentTime
  let stood = 0
  let moved = false
  let waits = false
  let pausedByHand: boolean | undefined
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
    // A phone also pauses it, while something else is in front or when it is scrolled out of sight.
    if (!video.paused) pausedByHand = undefined
    else pausedByHand ??= video.controls && video.played.length > 0 && isSeen(video)
    const may = waits || document.hidden || !!pausedByHand
    if (video.paused && !may) video.play().catch(refuse)
    stood = rests && !may && isSeen(video) ? stood + 1 : 0
    if (stood >= (moved ? patience.next : patience.first)) still()
  }, 1000)
  return () => clearInterval(timer)
}
