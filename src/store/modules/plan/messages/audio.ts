import { onEraEnd } from '../calls/era'
import { state } from '../state'

let player: HTMLAudioElement | undefined

/** Plays a voice message. Without an address, or with the one that plays, it stops. */
export function audioPlay(address?: string) {
  player?.pause()
  player = undefined
  if (!address || address === state.audioPlaying) {
    state.audioPlaying = null
    return
  }
  const own = (player = new Audio(address))
  state.audioPlaying = address
  const end = () => {
    if (player === own) audioPlay()
  }
  own.onended = end
  own.play().catch(end)
}

onEraEnd((over) => {
  if (over === 'person') audioPlay()
})
