import { computed, inject, onScopeDispose, ref, toRaw, watch, type Ref } from 'vue'
import { askBeforeLeaving, useKept } from '@/composables/draft'
import { isSame } from '@/functions/values'
import { lighten, type ChosenFile } from '@/platform/device'
import { reasonOf, toast } from '@/platform/feedback'
import { removeFile } from '@/platform/files'
import { NoReply, online } from '@/platform/network'
import { askPlace, isInPage } from '@/platform/pages'
import { unsentFiles } from '@/session'
import { formContext } from '../FormFrame/rules'

/** A file that has arrived, or one that was chosen and is on its way. */
export interface Entry<F> {
  file?: F
  chosen?: ChosenFile
  failed?: boolean
  /** No reply came: it goes out by itself once there is a network again. */
  lost?: boolean
  /** How much of it went out, in per cent. */
  sent?: number
}

interface Way<F> {
  send: (file: ChosenFile, progress: (done: number, all: number) => void) => Promise<F>
  /** What speaks against a file as it would go out. */
  refusalOf: (file: ChosenFile) => string | undefined
  max: () => number
  /** What people call such a file. */
  what: () => string
  personal?: boolean
  shared?: boolean
}

/**
 * Sends files into a box. `files` are those that have arrived; the others hold the form and the page back, and are sent
 * again when the phone had closed the app. A photo is made smaller first, and shows from then on.
 */
export function useSending<F>(
  files: Ref<readonly F[]>,
  busy: Ref<boolean | undefined>,
  { send, refusalOf, max, what, personal, shared }: Way<F>,
) {
  const entries = ref([]) as Ref<Entry<F>[]>
  const arrived = computed(() =>
    entries.value.flatMap(({ file }) => (file === undefined ? [] : [toRaw(file)])),
  )

  /** What was taken comes a moment after the phone's camera has closed. */
  let choosing = 0

  inject(formContext, undefined)?.holdBack(() => {
    if (choosing) return `正在读取${what()}，请稍候`
    const unsent = entries.value.filter(({ file }) => file === undefined)
    if (!unsent.length) return undefined
    return unsent.some(({ failed }) => failed)
      ? `有${what()}上传失败，请重试或删除`
      : `${what()}正在上传，请稍候`
  })

  watch(
    files,
    (next) => {
      if (isSame(next ?? [], arrived.value)) return
      entries.value = [
        ...(next ?? []).map((file) => ({ file })),
        ...entries.value.filter(({ file }) => file === undefined),
      ]
    },
    { immediate: true },
  )
  /** What was to be sent when the phone closed the app. */
  const kept =
    isInPage() && !personal
      ? useKept<ChosenFile[]>({ part: `#files ${inject(askPlace, () => '')()}` })
      : undefined
  const unsent = computed(() =>
    entries.value.flatMap(({ file, chosen }) => (file === undefined && chosen ? [toRaw(chosen)] : [])),
  )
  watch(
    () => JSON.stringify(unsent.value),
    () => kept?.keep(unsent.value.length ? unsent.value : undefined),
  )
  if (isInPage())
    askBeforeLeaving(() =>
      entries.value.some(({ file, failed }) => file === undefined && (failed || !shared)),
    )

  watch(
    entries,
    (all) => {
      busy.value = all.some(({ file, failed }) => file === undefined && !failed)
      if (!isSame(files.value ?? [], arrived.value)) files.value = arrived.value
    },
    { deep: true },
  )

  function takeOut(entry: Entry<F>) {
    entries.value = entries.value.filter((other) => other !== entry)
    if (entry.file === undefined && entry.chosen) void removeFile(entry.chosen.path)
  }

  /** What isn't sent doesn't stay on the phone, unless it waits there with its form. */
  function letGo(files: readonly ChosenFile[]) {
    const waiting = files.length ? unsentFiles() : []
    for (const { path } of files) if (!waiting.includes(path)) void removeFile(path)
  }
  onScopeDispose(() => {
    if (shared) return
    letGo(unsent.value)
    entries.value = []
  })

  /** One photo after the other: a cheap phone can't hold nine open ones. */
  let lightened: Promise<unknown> = Promise.resolve()
  async function readyToGo(chosen: ChosenFile) {
    if (!chosen.original) return chosen
    const light = lightened.then(() => lighten(chosen))
    lightened = light.catch(() => {})
    return light
  }

  async function sendEntry(entry: Entry<F>) {
    if (!entry.chosen) return
    entry.failed = false
    entry.sent = 0
    const isWanted = () => entries.value.includes(entry)
    try {
      entry.chosen = await readyToGo(entry.chosen)
      const refusal = refusalOf(entry.chosen)
      if (refusal) throw refusal
    } catch (failure) {
      if (isWanted()) toast(reasonOf(failure))
      return takeOut(entry)
    }
    if (!isWanted()) return letGo([entry.chosen])
    try {
      entry.file = await send(
        entry.chosen,
        (done, all) => (entry.sent = Math.round((100 * done) / (all || 1))),
      )
    } catch (failure) {
      entry.failed = true
      entry.lost = failure instanceof NoReply
      if (isWanted()) toast(reasonOf(failure))
    }
  }

  // What others may see already isn't sent a second time unasked.
  watch(online, (isOnline) => {
    const lost = isOnline && !shared ? entries.value.filter(({ failed, lost }) => failed && lost) : []
    lost.forEach(sendEntry)
  })

  function put(chosen: ChosenFile) {
    entries.value.push({ chosen })
    void sendEntry(entries.value.at(-1)!)
  }

  async function add(choice: Promise<readonly ChosenFile[]>) {
    choosing++
    try {
      for (const chosen of await choice) {
        // A photo that came late may have taken the last place.
        if (entries.value.length < max()) put(chosen)
        else toast(`最多上传${max()}个`)
      }
    } finally {
      choosing--
    }
  }

  for (const chosen of kept?.found ?? []) {
    // A photo that is still as it was taken may have been too much for the phone: it waits for a tap.
    if (shared || chosen.original) entries.value.push({ chosen, failed: true })
    else put(chosen)
  }

  return { entries, add, takeOut, sendEntry }
}
