import { keepFile, readFile, removedSince } from '../files'
import { NoReply } from './failure'
import type { HttpReply } from './http'
import { online } from './online'
import { readBody } from './read'

export interface Transfer {
  url: string
  headers?: Record<string, string>
  signal?: AbortSignal
  /** Hears how many bytes are through, of how many; the whole is 0 while it is unknown. */
  onProgress?: (done: number, whole: number) => void
  /** How long nothing may move before it counts as failed, in milliseconds. */
  silence?: number
}

export interface Upload extends Transfer {
  /** The local path of a file, or the file itself. */
  file: string | Blob
  /** The name of the form's field. */
  field?: string
  /** Further fields of the form. */
  fields?: Record<string, string | number>
  /** The server only looks at it, as at a photo of an ID card. */
  reads?: boolean
}

/** `fetch` tells nothing about an upload's progress, so this is the older way. */
function transfer(
  { url, headers = {}, signal, onProgress, silence = 60_000, reads = true }: Transfer & { reads?: boolean },
  method: string,
  type: XMLHttpRequestResponseType,
  body?: FormData,
): Promise<XMLHttpRequest> {
  const mayArrive = !reads && online.value
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest()
    let patience: ReturnType<typeof setTimeout>
    const stop = () => request.abort()
    const end = (settle: () => void) => () => {
      clearTimeout(patience)
      signal?.removeEventListener('abort', stop)
      settle()
    }
    let late = false
    const moves = () => {
      clearTimeout(patience)
      patience = setTimeout(() => {
        late = true
        stop()
      }, silence)
    }
    const progress = ({ loaded, total }: ProgressEvent) => {
      moves()
      onProgress?.(loaded, total)
    }

    request.onload = end(() => resolve(request))
    request.onerror = end(() => reject(new NoReply('unreachable', mayArrive)))
    request.onabort = end(() => reject(late ? new NoReply('timeout', mayArrive) : new NoReply('aborted')))
    if (body) request.upload.onprogress = progress
    else request.onprogress = progress

    if (signal?.aborted) {
      reject(new NoReply('aborted'))
      return
    }
    signal?.addEventListener('abort', stop)
    request.open(method, url)
    request.responseType = type
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    moves()
    request.send(body)
  })
}

/** Sends a file as a multipart form and hands over the reply, whatever its status. */
export async function upload({
  file,
  field = 'file',
  fields = {},
  reads = false,
  ...rest
}: Upload): Promise<HttpReply> {
  const sent = typeof file === 'string' ? await readFile(file) : file
  if (!sent) throw '文件已不在手机上，请重新选择'
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, String(value))
  form.append(field, sent)
  const { status, responseText } = await transfer({ ...rest, reads }, 'POST', 'text', form)
  return { status, body: readBody(responseText) }
}

/** Fetches a whole file, or rejects with the status and a `msg` when the server has none. */
export async function fetchFile(from: Transfer): Promise<Blob> {
  const { status, response } = await transfer(from, 'GET', 'blob')
  if (status !== 200) throw { status, msg: '下载失败' }
  return response as Blob
}

/** The last part of an address, which names its file. */
export function nameInAddress(url: string): string {
  const last = url.replace(/[?#].*$/, '').replace(/^.*\//, '')
  try {
    return decodeURIComponent(last)
  } catch {
    return last
  }
}

/** Downloads a file to the phone, by its own name or another, and answers with its local path. */
export async function download({
  name,
  path,
  ...from
}: Transfer & { name?: string; path?: string }): Promise<string> {
  const isLate = removedSince()
  const file = await fetchFile(from)
  if (isLate()) throw new NoReply('aborted')
  return keepFile(new File([file], name ?? nameInAddress(from.url), { type: file.type }), path)
}
