import { randomUUID } from 'node:crypto'
import { file, type Upload } from '../answers.ts'

/** What people have uploaded, by its address on the site. */
const files = new Map<string, Upload>()

export const fileAt = (address: string) => files.get(address)

/** All that a browser may open by itself. A page isn't among them, and a drawing's scripts don't run. */
const shown: Record<string, string> = {
  '.aac': 'audio/aac',
  '.amr': 'audio/amr',
  '.gif': 'image/gif',
  '.jpeg': 'image/jpeg',
  '.jpg': 'image/jpeg',
  '.m4a': 'audio/mp4',
  '.mov': 'video/quicktime',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wav': 'audio/wav',
  '.webm': 'video/webm',
  '.webp': 'image/webp',
}

/** How pictures begin; the camera's come without a name. */
const beginnings = { '89504e47': '.png', ffd8ff: '.jpg', '47494638': '.gif' }

function endingOf({ name, bytes }: Upload): string {
  const [ending] = /\.[a-z0-9]{1,8}$/.exec(name.toLowerCase()) ?? []
  const start = bytes.toString('hex', 0, 4)
  return ending ?? Object.entries(beginnings).find(([first]) => start.startsWith(first))?.[1] ?? ''
}

/** Keeps a file for the run and answers with its address. Nothing of its name gets there but a plain ending. */
export function storeFile(upload: Upload): string {
  const address = `/sample/smartsite/${randomUUID()}${endingOf(upload)}`
  files.set(address, upload)
  return address
}

/** A stored file as an answer. What it is goes by its ending, never by what its sender said. */
export function sendFile(address: string) {
  const stored = files.get(address)
  if (!stored) return undefined
  const type = shown[address.slice(address.lastIndexOf('.'))]
  return file(type ?? 'application/octet-stream', stored.bytes, {
    'x-content-type-options': 'nosniff',
    'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; img-src data:",
    'content-disposition': type ? 'inline' : 'attachment',
  })
}
