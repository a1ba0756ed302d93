import type { Config } from 'dompurify'

/** What a text may bring: its marks, pictures and links. No styles for the page, no fields, no foreign frames. */
const allowed: Config = {
  FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog'],
  FORBID_ATTR: ['id', 'name'],
}

export type Clean = (html: string) => string

let loading: Promise<Clean> | undefined

/** Loads the sanitiser, once; every piece of HTML that comes from a server or a person goes through it. */
export const loadClean = (): Promise<Clean> =>
  (loading ??= import('dompurify').then(
    ({ default: purify }) =>
      (html) =>
        purify.sanitize(html, allowed),
    (failure) => {
      loading = undefined
      throw failure
    },
  ))
