import { topic } from '../events'
import { setForeground, topPage } from './stack'

/** The app came to the front (true) or went to the back. */
export const foreground = topic<boolean>('foreground')

/**
 * Enter also ends a Chinese word that is still being typed. No page may take that for its own end: a message would go
 * out half written. Some browsers say so by the code alone.
 */
function keepWordEnds(event: KeyboardEvent) {
  if (event.key === 'Enter' && (event.isComposing || event.keyCode === 229)) event.stopPropagation()
}

/** Tells the top page of a new size and of the app's way to the back and the front, and styles of the soft keyboard. */
export function watchScreen() {
  window.addEventListener('keydown', keepWordEnds, true)
  window.addEventListener('resize', () => topPage()?.tell('resize'))
  document.addEventListener('visibilitychange', () => {
    const front = document.visibilityState === 'visible'
    foreground.emit(front)
    setForeground(front)
  })

  const view = window.visualViewport
  let keyboard = 0
  view?.addEventListener('resize', () => {
    // Less than this is a browser's own bar coming or going.
    const covered = Math.round(window.innerHeight - view.height * view.scale)
    const height = covered > 120 ? covered : 0
    if (height === keyboard) return
    keyboard = height
    document.documentElement.style.setProperty('--keyboard', `${height}px`)
  })
}
