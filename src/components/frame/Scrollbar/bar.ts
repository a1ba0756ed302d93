export type Axis = 'x' | 'y'

/** How the two directions name the same things. */
export const directions = {
  x: { size: 'width', whole: 'scrollWidth', offset: 'scrollLeft', edge: 'left', page: 'pageX' },
  y: { size: 'height', whole: 'scrollHeight', offset: 'scrollTop', edge: 'top', page: 'pageY' },
} as const

const pixels = (value: number) => (Number.isFinite(value) ? Math.trunc(value) : 0)

/** The length of a thumb and where it begins, for what is visible of a whole. */
export function thumbOf(visible: number, whole: number, offset: number, least: number) {
  const length = Math.max(pixels((visible * visible) / whole), least)
  return { length, start: pixels((offset * (visible - length)) / (whole - visible)) }
}

export const newBar = () => ({
  visible: 0,
  whole: 0,
  length: 0,
  start: 0,
  overflow: '',
  lastOffset: 0,
  scrolling: false,
  moveing: false,
})

export const isTouchDevice = 'ontouchstart' in window || navigator.maxTouchPoints > 0
