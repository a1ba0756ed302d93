import { onScopeDispose } from 'vue'
import { askBeforeLeaving, useKept } from '@/composables/draft'
import { dataAddress, keepFile, readFile } from '@/platform/files'
import type { FormLeft, OpenForm } from './form'

const pause = 500

/** A picture in a text is there with all its bytes. Drafts have no room for them: they lie among the phone's files. */
const picture = /data:image\/[\w.+-]+;base64,[\w+/=]+/g
const placeOfPicture = /picture:(_doc\/[\w.]+)/g
const withoutPicture = /<img [^>]*src=\\"\\"[^>]*>/g

/**
 * Keeps what is typed into a form of the office while its page is open, after each pause. `typed` is what was there when
 * the phone closed the app. `another`: it is about a new record.
 */
export function useFormDraft(another: boolean) {
  const { found, keep: put } = useKept<string>({ another })
  const typed = found === undefined ? undefined : restore(found)
  let form: OpenForm | undefined
  let waiting: ReturnType<typeof setTimeout> | undefined

  /** Where pictures lie, by their bytes. */
  const places = new Map<string, string>()
  async function keepPicture(bytes: string) {
    places.set(bytes, '')
    places.set(bytes, `picture:${await keepFile(await (await fetch(bytes)).blob())}`)
    keep()
  }

  async function restore(text: string): Promise<FormLeft> {
    const paths = [...text.matchAll(placeOfPicture)].map(([, path = '']) => path)
    const files = await Promise.all(paths.map(readFile))
    const found = await Promise.all(files.map((file) => file && dataAddress(file)))
    found.forEach((bytes, at) => bytes && places.set(bytes, `picture:${paths[at]}`))
    const whole = text.replace(placeOfPicture, () => found.shift() ?? '')
    return JSON.parse(whole.replace(withoutPicture, '')) as FormLeft
  }

  function keep() {
    clearTimeout(waiting)
    waiting = undefined
    if (!form?.typed().length) return
    const text = JSON.stringify(form.left())
    // The words are safe at once, and each picture as soon as it lies on the phone.
    put(
      text.replace(picture, (bytes) => {
        if (!places.has(bytes)) void keepPicture(bytes)
        return places.get(bytes) ?? ''
      }),
    )
  }
  // A phone that puts the app aside may close it without another word.
  const aside = () => document.hidden && waiting !== undefined && keep()
  document.addEventListener('visibilitychange', aside)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', aside)
    // Whoever taps and leaves right after the last word finds that, too.
    if (waiting !== undefined) keep()
  })
  const isFilled = () => (form ? form.typed().length > 0 : !!typed)
  askBeforeLeaving(isFilled)

  return {
    typed,
    isFilled,
    keep,
    /** Follows a form from now on. */
    follow(opened: OpenForm) {
      form = opened
      // What a colleague has changed is told once.
      if (opened.merged?.theirs.length) keep()
      opened.onChange(() => {
        if (form !== opened) return
        clearTimeout(waiting)
        waiting = setTimeout(keep, pause)
      })
    },
  }
}
