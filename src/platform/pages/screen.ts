import { isIos } from '../device/phone'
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

/** Less than this is a browser's own bar coming or going. */
const lowest = 120
let covers = ''

/**
 * Tells styles how much of the screen's end the soft keyboard covers, and how far an iPhone has pushed its beginning out
 * of sight to show the field that is written in.
 */
function followKeyboard() {
  const { height, scale, offsetTop } = window.visualViewport!
  const { clientHeight, style } = document.documentElement
  const isOpen = clientHeight - height * scale > lowest
  const above = isOpen && scale === 1 ? Math.round(offsetTop) : 0
  const below = isOpen ? Math.round(clientHeight - height * scale) - above : 0
  if (covers === (covers = `${above} ${below}`)) return
  style.setProperty('--pushed', `${above}px`)
  style.setProperty('--keyboard', `${below}px`)
}

/** An iPhone zooms in at each field whose letters are smaller than normal ones; lists have room for lines so much larger. */
const [smallest, largest] = [1, 1.5]

/** An iPhone tells the size of text that people choose for it by its own font alone, which normally has 17 px. */
function takeTextSize() {
  const root = document.documentElement
  if (!isIos || !CSS.supports('font', '-apple-system-body')) return
  root.style.font = '-apple-system-body'
  const size = parseFloat(getComputedStyle(root).fontSize) / 17
  root.style.font = ''
  root.style.fontSize = `${Math.min(Math.max(size, smallest), largest) * 100}%`
}

/** Tells the top page of a new size and of the app's way to the back and the front, and styles of the soft keyboard and the size of text. */
export function watchScreen() {
  takeTextSize()
  window.addEventListener('keydown', keepWordEnds, true)
  window.addEventListener('resize', () => topPage()?.tell('resize'))
  document.addEventListener('visibilitychange', () => {
    const front = document.visibilityState === 'visible'
    foreground.emit(front)
    setForeground(front)
  })

  window.visualViewport?.addEventListener('resize', followKeyboard)
  window.visualViewport?.addEventListener('scroll', followKeyboard)
}
