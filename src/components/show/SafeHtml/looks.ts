/* What a text may look like beside the app's own parts. */

/**
 * What editors, office programs and formulas write into a text. Of the rest, some laid out by a browser takes hours: a
 * grid of a million lines, or a few dozen outlines within each other.
 */
const written = new RegExp(
  `^(${[
    'color|opacity|visibility|font(-.+)?|(letter|word)-spacing|line-(height|break)|white-space(-collapse)?|text-wrap-mode',
    'text-(align(-last)?|indent|transform|justify|overflow|shadow|decoration(-.+)?|underline-.+)|-webkit-text-.+',
    'word-(break|wrap)|overflow-wrap|hyphens|tab-size|vertical-align|direction|unicode-bidi|list-style(-.+)?|quotes',
    'orphans|widows|(page-)?break-(before|after|inside)|((min|max)-)?(width|height)|aspect-ratio|box-(sizing|shadow)',
    '(margin|padding|border|background)(-.+)?|object-(fit|position)|overflow(-[xy])?|float|clear|display|position',
    'top|right|bottom|left|z-index|table-layout|caption-side|empty-cells|flex(-.+)?|order|((row|column)-)?gap',
    '(align|justify)-(content|items|self)|text-emphasis(-.+)?|-webkit-border-.+-spacing',
  ].join('|')})$`,
)

/** Of those, what nobody writes: it loads something, has no end, or takes some browser hours, too. */
const isCostly = (name: string, value: string) =>
  value.includes('url(') ||
  value.length > 500 ||
  (name === 'display' && /grid|box|ruby/.test(value)) ||
  (name === 'position' && /sticky|fixed/.test(value))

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
  // A browser draws each shadow for itself, and a wide one takes it long.
  const most = name.endsWith('shadow') ? 30 : innerHeight
  return [...lengths].some(([, number, unit = '']) => Number(number) * pixelsOf(unit) > most)
}

export function dropStyles({ style }: HTMLElement, isShown: boolean) {
  for (const name of [...style]) {
    const value = style.getPropertyValue(name)
    if (!written.test(name) || isCostly(name, value) || (isShown && isBeyondScreen(name, value)))
      style.removeProperty(name)
  }
}

const depths = new WeakMap<Element, number>()

/**
 * No text that people write is 80 elements deep, and some browsers crash at a few hundred. What they measure several
 * times, with all that is in it, counts as ten more: thirty of those within each other would take a phone hours.
 */
export function flattenDeep(element: Element) {
  const { display = '', cssText = '' } = element.hasAttribute('style') ? (element as HTMLElement).style : {}
  const measured = [
    element.localName === 'ruby',
    display.includes('flex'),
    /(^|; |min-|max-)(height|margin|padding)[^;]*%/.test(
      `${cssText}; height: ${element.getAttribute('height')}`,
    ),
  ]
  const around = element.parentElement && depths.get(element.parentElement)
  const depth = (around ?? 0) + 1 + 10 * measured.filter(Boolean).length
  depths.set(element, depth)
  if (depth > 80) element.replaceChildren(element.textContent)
}

export function dropLooks(element: Element) {
  for (const { name, value } of [...element.attributes])
    if (
      name.startsWith('data-v-') ||
      // A picture beside that of an `<img>`: nobody knows how large it is.
      /^(srcset|poster|background)$/.test(name) ||
      (/^(col|row)span$/.test(name) && Number(value) > 200) ||
      (/^(width|height)$/.test(name) && Number.parseFloat(value) > innerHeight)
    )
      element.removeAttribute(name)
  element.classList.remove(...[...element.classList].filter((name) => ownLooks.test(name)))
}
