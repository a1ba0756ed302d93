export interface Played {
  url: string
  /** Nobody comes back to what was missed. */
  live: boolean
}

/** Plays an address in a video element until the answer is called. Tells why it can't, or can't any more. */
export type Way = (video: HTMLVideoElement, played: Played, fail: (reason: string) => void) => () => void

const byItself: Way = (video, { url }) => {
  video.src = url
  return () => {}
}

/** Each way loads when it is used; two of them are heavy. */
export async function wayTo(url: string): Promise<Way> {
  const path = url.replace(/[?#].*/, '').toLowerCase()
  if (path.endsWith('.flv')) return (await import('./flv')).playFlv
  if (!path.endsWith('.m3u8')) return (await import('./fmp4')).playFmp4
  // An iPhone has no such source, and plays HLS by itself. Chromium does, too, but not several at once for long.
  return 'MediaSource' in globalThis ? (await import('./hls')).playHls : byItself
}
