import type { Config } from 'dompurify'
import { loadOnce } from '@/functions/once'

/** What a text may bring: its marks, pictures and links. No styles for the page, no fields, no foreign frames. */
const allowed: Config = {
  FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog'],
  FORBID_ATTR: ['id', 'name'],
}

/** Words and bare marks, as most messages are. Nothing in them can act, and a check takes a slow phone 10 ms each. */
const harmless = /^(?:[^<]|<\/?(?:p|br|b|i|u|s|em|strong|span) ?\/?>)*$/

export type Clean = (html: string) => string

/** The sanitiser; every piece of HTML that comes from a server or a person goes through it. */
export const loadClean = loadOnce(async (): Promise<Clean> => {
  const { default: purify } = await import('dompurify')
  return (html) => (harmless.test(html) ? html : purify.sanitize(html, allowed))
})
