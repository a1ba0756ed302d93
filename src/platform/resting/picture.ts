import { watch, type Directive } from 'vue'
import { thingOf, wakeAll } from '.'
import { actionSheet } from '../feedback'

/** The app's own pictures, photos, and files on the phone, whose addresses are others at each start. */
const harmless = /^(\/(static|assets)\/(?!.*\.\.)[\w/.-]+$|data:image\/(png|jpe?g|gif|webp)[;,]|blob:)/

/** Only a drawing can hang. Its address doesn't tell it from a photo, but the server does. */
async function isPhoto(address: string) {
  const reply = await fetch(address, { mode: 'same-origin', cache: 'force-cache' })
  void reply.body?.cancel()
  return /^image\/(?!svg)/.test(reply.headers.get('content-type') ?? '')
}

/** How each picture stops to be what it is now. */
const ends = new WeakMap<HTMLImageElement, () => void>()

function draw(image: HTMLImageElement, address?: string | null) {
  ends.get(image)?.()
  ends.delete(image)
  if (!address) return image.removeAttribute('src')
  if (harmless.test(address)) return void (image.src = address)

  const { rests, wake, begin } = thingOf(address)
  async function ask(event: Event) {
    event.preventDefault()
    event.stopImmediatePropagation()
    const actions = [{ name: '显示这张图片' }, { name: '显示全部停用的图片' }]
    const choice = await actionSheet({ title: '这张图片可能卡住过手机，暂时没有显示', actions })
    if (choice !== undefined) (choice ? wakeAll : wake)()
  }
  const end = watch(
    rests,
    (rests, _before, onCleanup) => {
      if (rests === undefined) return image.removeAttribute('src')
      if (!rests) {
        onCleanup(begin())
        image.src = address
        return
      }
      image.src = '/static/img/resting.svg'
      image.addEventListener('click', ask, true)
      onCleanup(() => image.removeEventListener('click', ask, true))
      isPhoto(address).then(
        (harmless) => harmless && wake(),
        () => undefined,
      )
    },
    { immediate: true, flush: 'sync' },
  )
  ends.set(image, end)
}

/** What an `<img>` shows, in place of its `src`: `<img v-picture="person.avater" alt="" />`. */
export const vPicture: Directive<HTMLImageElement, string | null | undefined> = {
  beforeMount: (image, { value }) => draw(image, value),
  beforeUpdate: (image, { value, oldValue }) => void (value !== oldValue && draw(image, value)),
  unmounted: (image) => ends.get(image)?.(),
}
