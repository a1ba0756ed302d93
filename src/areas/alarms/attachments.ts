import type { AlarmTodo } from '@/utils/api/alarms'

export interface Attachment {
  url: string
  name: string
  isImage: boolean
}

const pathOf = (address: string) => address.replace(/[?#].*$/s, '')
const isImageFile = (address: string) => /\.(png|jpe?g|gif|bmp|webp|svg|ico)$/i.test(pathOf(address))
const getFileName = (address: string) => pathOf(address).replace(/^.*\//s, '')

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

function attachmentOf(entry: unknown): Attachment | [] {
  const fields: Record<string, unknown> =
    typeof entry === 'string' ? { url: entry } : typeof entry === 'object' && entry ? { ...entry } : {}
  const first = (...names: string[]) =>
    names
      .map((name) => fields[name])
      .find((value): value is string => typeof value === 'string' && value !== '')
  const url = first('url', 'fileUrl', 'path', 'ossUrl', 'href')
  if (!url) return []
  return { url, name: first('name', 'fileName', 'title') ?? getFileName(url), isImage: isImageFile(url) }
}

/** The files of a to-do. Servers differ in where they keep them, and as what. */
export function parseAccessoryList(todo: Partial<AlarmTodo>): Attachment[] {
  const { accessoryList, accessory, attachmentList, attachments } = todo
  const found = accessoryList || accessory || attachmentList || attachments
  const list = typeof found === 'string' ? parsed(found) : found
  return Array.isArray(list) ? list.flatMap(attachmentOf) : []
}
