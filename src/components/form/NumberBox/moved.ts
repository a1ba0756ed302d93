import { toast } from '@/platform/feedback'

/** The box whose number the present tap has moved into its bounds, and what there is to say about it. */
let moved: { box: Element; words: string } | undefined
window.addEventListener('pointerdown', () => (moved = undefined), { capture: true, passive: true })

export const noteMoved = (box: Element, words: string) => void (moved = { box, words })

/**
 * The tap on the button that sends a form also leaves the box in which somebody typed. Whoever sends numbers asks here
 * first: one that this has changed is shown, and the next tap sends it.
 */
export function showsMoved(): boolean {
  if (!moved) return false
  toast(moved.words)
  moved.box.scrollIntoView({ block: 'center', inline: 'nearest', behavior: 'smooth' })
  moved = undefined
  return true
}
