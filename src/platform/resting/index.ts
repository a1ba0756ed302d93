/*
 * Some pictures, texts and scripts keep a browser busy for hours, and no list knows them all. So a watchman
 * (`watchman.ts`) hears what the app has of others, on screen or running. What was there when the app hung rests from the
 * next start on, until a tap.
 */
import { computed, shallowRef, watch } from 'vue'
import type { Sign } from './watchman'
import Watchman from './watchman?worker&inline'

/** The names of what rests. They are unknown until the watchman has told them: what comes from others waits for that. */
const resting = shallowRef<readonly number[]>()
export const known = new Promise<void>((resolve) => watch(resting, () => resolve(), { once: true }))

/** What is there now. The same picture may be there twice. */
const present = new Set<{ name: number }>()

const watchman = new Watchman()

function tell() {
  if (!resting.value) return
  const names = document.hidden ? [] : [...present].map(({ name }) => name)
  watchman.postMessage({ present: names, resting: resting.value } satisfies Sign)
}
document.addEventListener('visibilitychange', tell)

function rest(names: readonly number[]) {
  resting.value = names
  tell()
}
watchman.onmessage = ({ data }: MessageEvent<number[] | string>) =>
  typeof data === 'string' ? tell() : rest(data)
// People wait no longer than that, whatever became of the watchman.
setTimeout(() => resting.value || rest([]), 2000)

export const wakeAll = () => rest([])

/** A short name. What somebody has mended has another one. */
function nameOf(content: string) {
  let name = 0
  for (let at = 0; at < content.length; at++) name = (name * 31 + content.charCodeAt(at)) | 0
  return name
}

/** Something that others have made: the text of a script, or the address of a picture. */
export function thingOf(content: string) {
  const name = nameOf(content)
  return {
    /** Undefined until it is known. */
    rests: computed(() => resting.value?.includes(name)),
    sleep: () => rest([...(resting.value ?? []), name]),
    wake: () => rest((resting.value ?? []).filter((one) => one !== name)),
    /** Comes before it is shown or runs. Answers with what to call when it is gone. */
    begin() {
      const thing = { name }
      present.add(thing)
      tell()
      return () => void present.delete(thing)
    },
  }
}

/**
 * For a component that shows a text with marks; without any, the text is empty. While `rests` isn't false, it shows the
 * bare words, and if it is true, a button that wakes it.
 */
export function useResting(text: () => string) {
  const thing = computed(() => (text() ? thingOf(text()) : undefined))
  const rests = computed(() => (thing.value ? thing.value.rests.value : false))
  watch(
    () => rests.value === false && thing.value,
    (shown, _before, onCleanup) => shown && onCleanup(shown.begin()),
    { immediate: true },
  )
  return { rests, wake: () => thing.value?.wake() }
}
