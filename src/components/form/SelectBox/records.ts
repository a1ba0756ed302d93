import type { Latest } from '@/composables/latest'

/** A field of an option that came as a server's record. Texts stand for themselves. */
export const read = (record: string | object, field: string): unknown =>
  typeof record === 'string' ? record : (record as Record<string, unknown>)[field]

/** Stands for a choice as long as the options, which have its name, are late or missing. */
export const unnamed = ({ value, loading, failure }: Latest<unknown>) =>
  value ? undefined : loading ? '加载中...' : failure && '加载失败'
