/* What a text may look like beside the app's own parts. */

/** A few boxes with these within each other hold up every phone that draws them. */
const costly = /^(-webkit-)?(backdrop-filter|filter|transform|animation|mask|clip)(-|$)/

/** The app's own looks: a text that wore them would pass for a part of the app. */
export const ownLooks =
  /^(van-.+|main-button|reach|corner-button|deepened|small|one-line|few-lines|parted|row-button|badge|ring|veil|dark-screen|drawn|no-bar)$/

const pixels: Record<string, number> = {
  ...{ px: 1, pt: 4 / 3, pc: 16, in: 96, cm: 38, mm: 3.8 },
  ...{ em: 16, rem: 16, '%': 1 },
}
const pixelsOf = (unit: string) => (/^[dsl]?v/.test(unit) ? innerHeight / 100 : (pixels[unit] ?? 0))

/** Whether a style names a length that no screen has. Corners may: pills are made so. */
function isBeyondScreen(name: string, value: string) {
  if (name.endsWith('radius')) return false
  if (/infinity/i.test(value)) return true
  const told = name === 'line-height' && Number(value) ? `${value}em` : value
  const lengths = told.matchAll(/(\d[\d.]*(?:e\d+)?)([a-z]+|%)/gi)
  return [...lengths].some(([, number, unit = '']) => Number(number) * pixelsOf(unit) > innerHeight)
}

export function dropStyles({ style }: HTMLElement, isShown: boolean) {
  for (const name of [...style]) {
    const value = style.getPropertyValue(name)
    if (costly.test(name) || value.includes('url(') || (isShown && isBeyondScreen(name, value)))
      style.removeProperty(name)
  }
}

export function dropLooks(element: Element) {
  for (const { name, value } of [...element.attributes])
    if (
      name.startsWith('data-v-') ||
      (/^(width|height)$/.test(name) && Number.parseFloat(value) > innerHeight)
    )
      element.removeAttribute(name)
  element.classList.remove(...[...element.classList].filter((name) => ownLooks.test(name)))
}
