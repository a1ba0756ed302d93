import { onScopeDispose } from 'vue'
import { typed } from './answer'
import type { Rows } from './rows'

/** Between two pieces of an answer, in milliseconds. */
const pace = 70

/** Answers come in large pieces and are written in small ones. Gives what begins to write, if nothing does. */
export function useWriting({ rows, isLeft }: Rows) {
  let typing: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(typing))

  function write() {
    typing = undefined
    if (isLeft() || !rows.value.some(({ rest }) => rest)) return
    rows.value = rows.value.map((row) => (row.rest ? typed(row) : row))
    typing = setTimeout(write, pace)
  }
  return () => void (typing === undefined && write())
}
