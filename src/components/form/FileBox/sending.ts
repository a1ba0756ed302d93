import { computed, inject, ref, toRaw, watch, type Ref } from 'vue'
import { askBeforeLeaving, useKept } from '@/composables/draft'
import { isSame } from '@/functions/values'
import type { ChosenFile } from '@/platform/device'
import { reasonOf, toast } from '@/platform/feedback'
import { NoReply, online } from '@/platform/network'
import { askPlace, isInPage } from '@/platform/pages'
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
  /** What people call such a file. */
  what: () => string
  personal?: boolean
  shared?: boolean
}

/**
 * Sends files into a box. `files` are those that have arrived; the others hold the form and the page back, and are sent
 * again when the phone had closed the app.
 */
export function useSending<F>(
  files: Ref<readonly F[]>,
  busy: Ref<boolean | undefined>,
  { send, what, personal, shared }: Way<F>,
) {
  const entries = ref([]) as Ref<Entry<F>[]>
  const arrived = computed(() =>
    entries.value.flatMap(({ file }) => (file === undefined ? [] : [toRaw(file)])),
  )

  inject(formContext, undefined)?.holdBack(() => {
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
      ? useKept<ChosenFile[]>('', { part: `#files ${inject(askPlace, () => '')()}` })
      : undefined
  const unsent = computed(() =>
    entries.value.flatMap(({ file, chosen }) => (file === undefined && chosen ? [toRaw(chosen)] : [])),
  )
  watch(
    () => unsent.value.map(({ path }) => path).join(),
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

  async function sendEntry(entry: Entry<F>) {
    if (!entry.chosen) return
    entry.failed = false
    entry.sent = 0
    try {
      entry.file = await send(
        entry.chosen,
        (done, all) => (entry.sent = Math.round((100 * done) / (all || 1))),
      )
    } catch (failure) {
      entry.failed = true
      entry.lost = failure instanceof NoReply
      toast(reasonOf(failure))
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

  for (const chosen of kept?.found ?? []) {
    if (shared) entries.value.push({ chosen, failed: true })
    else put(chosen)
  }

  return { entries, put, sendEntry }
}
