import { mainUrl } from '@/functions/addresses'
import { serverEvents } from '@/platform/network'
import { onEraEnd } from '../calls/era'
import { endPieces, hearPiece } from '../messages/streamed'
import { dialogMsgChange } from '../topics'

/** How often a stream that brings nothing is opened again, and after how many milliseconds. */
const retries = 5
const interval = 3000

/** The open streams by their address, the oldest first. */
const streams = new Map<string, AbortController>()

function end(address: string) {
  streams.get(address)?.abort()
  streams.delete(address)
}

async function listen(url: string, stream: AbortController) {
  const { signal } = stream
  let left = retries
  let written = ''
  while (!signal.aborted) {
    await serverEvents({ url, reads: true, signal }, ({ id, type, data }) => {
      left = retries
      if (type === 'append' || type === 'replace') {
        written = id
        hearPiece(id, type, data)
        dialogMsgChange.emit({ id, type, text: data })
      }
      // The server ends the stream now; the next one at this address is a new one.
      if (type === 'done') streams.delete(url)
    }).catch(() => undefined)
    if (streams.get(url) !== stream || left-- === 0) return endPieces(written)
    await new Promise((resolve) => setTimeout(resolve, interval))
  }
}

/** Listens to a message that the server writes piece by piece. */
export function streamDialogMsg(address: string) {
  const url = /^https?:\/\//i.test(address) ? address : mainUrl(address.slice(1))
  if (streams.has(url)) return
  const stream = new AbortController()
  streams.set(url, stream)
  void listen(url, stream)
  const [oldest] = streams.keys()
  if (streams.size > 10 && oldest) end(oldest)
}

onEraEnd((over) => {
  if (over === 'person') [...streams.keys()].forEach(end)
})
