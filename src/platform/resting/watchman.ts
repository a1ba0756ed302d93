/*
 * Asks the page for a sign of life, from a thread of its own. Where none comes, the page hangs, and a file on the phone
 * takes down what it has of others just then.
 */

/** A page's sign of life: the names of what it has of others now, and of what rests. */
export interface Sign {
  present: readonly number[]
  resting: readonly number[]
}

let page: Sign = { present: [], resting: [] }
/** Questions, not time: a phone that sleeps asks none. */
let unanswered = 0

onmessage = ({ data }: MessageEvent<Sign>) => {
  page = data
  unanswered = 0
  keep(page.resting)
}

setInterval(() => {
  if (!page.present.length) return
  if (++unanswered > 5) keep([...page.present, ...page.resting])
  postMessage('Are you there?')
}, 1000)

/** The file has its size from the start on. In some browsers, only the page could make it larger, or open another. */
const room = 1000
let file: FileSystemSyncAccessHandle | undefined
let kept: string | undefined

function keep(names: readonly number[]) {
  if (!file || kept === String(names)) return
  kept = String(names)
  file.write(
    Int32Array.from({ length: room }, (_, at) => names[at] ?? 0),
    { at: 0 },
  )
}

/** Answers with what earlier runs have left. Each has a file of its own, as another window may be open. */
async function open(): Promise<number[]> {
  const root = await navigator.storage.getDirectory()
  const folder = await root.getDirectoryHandle('resting', { create: true })
  const names = new Set<number>()
  const earlier: string[] = []
  for await (const one of folder.values()) {
    const content = await (await (one as FileSystemFileHandle).getFile()).arrayBuffer()
    for (const name of new Int32Array(content)) if (name) names.add(name)
    earlier.push(one.name)
  }
  try {
    const own = await folder.getFileHandle(crypto.randomUUID(), { create: true })
    file = await own.createSyncAccessHandle()
    keep([...names])
    // That of a window that is still open stays.
    for (const name of earlier) await folder.removeEntry(name).catch(() => undefined)
  } catch {
    // The phone is full. What earlier runs have left stays there, and counts.
    file = undefined
  }
  return [...names]
}
open().then(postMessage, () => postMessage([]))
