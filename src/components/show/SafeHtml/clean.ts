import type { Config } from 'dompurify'
import { loadOnce } from '@/functions/once'
import { dropLooks, dropStyles, flattenDeep } from './looks'

/** What a text may bring: its marks, pictures and links. No styles for the page, no fields, no foreign frames. */
const allowed: Config = {
  FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog', 'marquee', 'filter'],
  FORBID_ATTR: ['id', 'name', 'autoplay'],
}

/**
 * Words and bare marks, as most messages are. Nothing in them can act, and a check takes a slow phone 10 ms each. It also
 * writes out the signs that stand there as numbers or names: whoever draws the text counts them.
 */
const harmless = /^(?:[^<&\0]|&(?:amp|lt|gt|quot|nbsp);|<\/?(?:p|br|b|i|u|s|em|strong|span) ?\/?>)*$/

/** Pictures, looks, tables and formulas: what a browser may take long for, in spite of all checks. */
export const isHeavy = (html: string) =>
  /<(?!\/?(p|br|b|i|u|s|em|strong|span|a|div|ul|ol|li|code|pre|h\d)\b)[a-z]|\s(style|background)\s*=/i.test(
    html,
  )

export interface Clean {
  /** What a record may keep. */
  kept: (html: string) => string
  /** The same as it may stand beside the app's own parts. */
  shown: (html: string) => string
}

/** The sanitiser; every piece of HTML that comes from a server or a person goes through it. */
export const loadClean = loadOnce(async (): Promise<Clean> => {
  const { default: purify } = await import('dompurify')
  let isShown = false
  purify.addHook('afterSanitizeAttributes', (element) => {
    if (isShown) dropLooks(element)
    if (element.hasAttribute('style')) dropStyles(element as HTMLElement, isShown)
    flattenDeep(element)
    // WebKit follows the address of any part of a formula.
    if (element.localName !== 'a') for (const name of ['href', 'xlink:href']) element.removeAttribute(name)
  })
  const clean = (shown: boolean) => (html: string) => {
    isShown = shown
    // A text without any tag would come back unchecked. The empty comment counts as one, and is taken out again.
    return harmless.test(html) ? html : purify.sanitize(`${html}<!---->`, allowed)
  }
  return { kept: clean(false), shown: clean(true) }
})
