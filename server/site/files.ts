import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import type { Upload } from '../answers.ts'

/** What people have uploaded, by its address on the site. */
const files = new Map<string, Upload>()

export const fileAt = (address: string) => files.get(address)

/** Keeps a file for the run and answers with its address. */
export function storeFile(file: Upload): string {
  const address = `/sample/smartsite/${randomUUID()}${extname(file.name)}`
  files.set(address, file)
  return address
}
