import { watch, type Directive } from 'vue'
import { known, thingOf, wakeAll } from '.'
import { actionSheet } from '../feedback'
import { whenTooLarge } from './large'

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

/** They rest until a tap, in each run anew. */
const large = new Set<string>()
function findLarge(address: string) {
  if (!large.has(address)) void known.then(thingOf(address).sleep)
  large.add(address)
}

/** For a picture that has its address already, as in a text. */
export function spare(image: HTMLImageElement) {
  const address = image.src
  whenTooLarge(image, () => {
    findLarge(address)
    draw(image, address)
  })
}

function draw(image: HTMLImageElement, address?: string | null) {
  ends.get(image)?.()
  ends.delete(image)
  if (!address) return image.removeAttribute('src')
  if (harmless.test(address) && !large.has(address)) {
    image.src = address
    return spare(image)
  }

  const { rests, wake, begin } = thingOf(address)
  const ask = async (event: Event) => {
    event.preventDefault()
    event.stopImmediatePropagation()
    const actions = [{ name: '显示这张图片' }, { name: '显示全部停用的图片' }]
    const why = large.has(address) ? '这张图片太大，可能卡住手机' : '这张图片可能卡住过手机'
    const choice = await actionSheet({ title: `${why}，暂时没有显示`, actions })
    if (choice !== undefined) (choice ? wakeAll : wake)()
  }
  const end = watch(
    rests,
    (rests, _before, onCleanup) => {
      if (rests === undefined) return image.removeAttribute('src')
      if (!rests) {
        onCleanup(begin())
        image.src = address
        return whenTooLarge(image, () => findLarge(address))
      }
      // Otherwise the browser goes on showing what was there, until this one has come.
      image.removeAttribute('src')
      image.src = '/static/img/resting.svg'
      image.addEventListener('click', ask, true)
      onCleanup(() => image.removeEventListener('click', ask, true))
      if (large.has(address)) return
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
