/* The forms in which the servers hand over a page of a list; each call uses one. */

export interface PageRequest {
  /** From 1. */
  pageNum: number
  pageSize: number
}

export interface Records<T> {
  records: T[] | null
  total: number
}

export interface RecordPage<T> {
  record: T[] | null
  total: number
}

export interface ListPage<T> {
  list: T[] | null
  count: number
}
