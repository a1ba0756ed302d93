import { computed, shallowReactive, watch, type Directive } from 'vue'
import { actionSheet } from './feedback'
import { storage } from './storage'

/*
 * Some pictures and texts take a browser hours to draw, and no list knows them all. So what others have sent stands noted
 * while it is on screen. A page that is hidden or left takes its note away, and one that hangs can't: what is still noted
 * when the app starts again rests until a tap.
 */

const [shownKey, restingKey] = ['shownThings', 'restingThings']
const kept = (key: string) => storage.get<number[]>(key) ?? []

const resting = shallowReactive(new Set([...kept(restingKey), ...kept(shownKey)]))
const keepResting = () => storage.set(restingKey, resting.size ? [...resting] : undefined)
keepResting()
storage.remove(shownKey)

/** What is on screen, and how often. */
const shown = new Map<number, number>()

function note() {
  const names = document.hidden ? [] : [...shown.keys()]
  try {
    storage.set(shownKey, names.length ? names : undefined)
  } catch (failure) {
    console.warn('The phone has no room for a note', failure)
  }
}

let isNoted = true
/** Still before a browser draws what was shown in this turn. */
function noteSoon() {
  if (isNoted) queueMicrotask(() => ((isNoted = true), note()))
  isNoted = false
}

document.addEventListener('visibilitychange', note)
window.addEventListener('pageshow', note)
window.addEventListener('pagehide', () => storage.remove(shownKey))
window.addEventListener('storage', ({ key, newValue }) => {
  if (key !== shownKey) return
  // A window that opens beside this one takes its note for one of a page that hung, until it is written anew.
  if (newValue) wake(JSON.parse(newValue) as number[])
  else if (shown.size && !document.hidden) note()
})

function nameOf(thing: string) {
  let name = 0
  for (let at = 0; at < thing.length; at++) name = (name * 31 + thing.charCodeAt(at)) | 0
  return name
}

function show(name: number) {
  shown.set(name, (shown.get(name) ?? 0) + 1)
  noteSoon()
  return () => {
    const count = shown.get(name)! - 1
    if (count) shown.set(name, count)
    else shown.delete(name)
    noteSoon()
  }
}

/** Pictures that rest, and how each is drawn. */
const waiting = new Map<HTMLImageElement, () => void>()

function wake(names: Iterable<number>) {
  const before = resting.size
  for (const name of names) resting.delete(name)
  if (resting.size === before) return
  keepResting()
  for (const draw of [...waiting.values()]) draw()
}

/** For a text with marks: whether it rests. Its component shows its bare words then, and a button that wakes it. */
export function useResting(text: () => string) {
  const name = computed(() => nameOf(text()))
  const rests = computed(() => resting.has(name.value))
  watch(
    () => text() !== '' && !rests.value && name.value,
    (next, _before, onCleanup) => {
      if (next === false) return
      onCleanup(show(next))
      // Whoever measures a page has it laid out at once.
      note()
    },
    { immediate: true },
  )
  return { rests, wake: () => wake([name.value]) }
}

/** The app's own pictures, photos, and files on the phone, whose addresses are others at each start. */
const harmless = /^(\/(static|assets)\/(?!.*\.\.)[\w/.-]+$|data:image\/(png|jpe?g|gif|webp)[;,]|blob:)/

const leave = new WeakMap<HTMLImageElement, () => void>()

async function ask(event: Event, name: number) {
  event.preventDefault()
  event.stopImmediatePropagation()
  const actions = [{ name: '显示这张图片' }, { name: '显示全部停用的图片' }]
  const choice = await actionSheet({ title: '这张图片可能卡住过手机，暂时没有显示', actions })
  if (choice !== undefined) wake(choice ? [...resting] : [name])
}

function draw(image: HTMLImageElement, address?: string | null) {
  leave.get(image)?.()
  leave.delete(image)
  if (!address) return image.removeAttribute('src')
  const name = nameOf(address)
  if (resting.has(name)) {
    const tap = (event: Event) => void ask(event, name)
    image.addEventListener('click', tap, true)
    waiting.set(image, () => draw(image, address))
    leave.set(image, () => {
      image.removeEventListener('click', tap, true)
      waiting.delete(image)
    })
    image.src = '/static/img/resting.svg'
    return
  }
  if (!harmless.test(address)) leave.set(image, show(name))
  image.src = address
}

/** What an `<img>` shows, in place of its `src`: `<img v-picture="person.avater" alt="" />`. */
export const vPicture: Directive<HTMLImageElement, string | null | undefined> = {
  beforeMount: (image, { value }) => draw(image, value),
  beforeUpdate: (image, { value, oldValue }) => void (value !== oldValue && draw(image, value)),
  unmounted: (image) => leave.get(image)?.(),
}
