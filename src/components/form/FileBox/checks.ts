import { bytesToSize } from '@/functions/values'

/** What a file has to be before it is sent. */
export interface FileLimits {
  /** In bytes. */
  largest?: number
  /** As an `<input>` lists kinds: "image/*,.pdf". */
  accept?: string
}

interface Named {
  name: string
  size: number
  type: string
}

function isKind({ name, type }: Named, kind: string) {
  if (kind.startsWith('.')) return name.toLowerCase().endsWith(kind)
  return kind.endsWith('/*') ? type.startsWith(kind.slice(0, -1)) : type === kind
}

/** What speaks against a file, for people. */
export function refusalOf(file: Named, { largest = Infinity, accept = '' }: FileLimits): string | undefined {
  const kinds = accept
    .toLowerCase()
    .split(/\s*,\s*/)
    .filter(Boolean)
  if (kinds.length && !kinds.some((kind) => isKind(file, kind))) return `不能上传这种文件：${file.name}`
  if (file.size > largest) return `${file.name}超过${bytesToSize(largest)}，不能上传`
}
