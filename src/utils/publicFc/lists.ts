import { storage } from '@/platform/storage'

export const returnParse = <T>(text: string): T => JSON.parse(text) as T

/** The label of a value; a number and its text are one value. */
export const findLabel = (
  list: readonly { value: string | number; label: string }[],
  value: string | number,
): string | undefined => list.find((entry) => String(entry.value) === String(value))?.label

export function arrFindkey<T, K extends keyof T>({
  arr,
  key,
  val,
}: {
  arr: readonly T[]
  key: K
  val: T[K]
}) {
  const index = arr.findIndex((item) => item[key] === val)
  return { item: arr[index], index }
}

/** A stored record, or an empty one. */
export function getKeyObjectStorage(key: string): Record<string, unknown> {
  const value = storage.get(key)
  return typeof value === 'object' && value !== null ? { ...value } : {}
}
