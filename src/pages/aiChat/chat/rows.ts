import { onScopeDispose, shallowRef } from 'vue'
import { listIn } from '@/areas/assistant/answerData'
import type { AiMessage, AiProject } from '@/utils/api/assistant'
import type { Shown } from './answer'

/** The messages that a conversation shows while it is open. */
export function useRows(first: readonly Shown[]) {
  const rows = shallowRef(first)
  let isLeft = false
  onScopeDispose(() => void (isLeft = true))
  return {
    rows,
    rowOf: (key: string) => rows.value.find((row) => row.key === key),
    change: (key: string, next: (row: Shown) => Shown) =>
      void (rows.value = rows.value.map((row) => (row.key === key ? next(row) : row))),
    isLeft: () => isLeft,
  }
}

export type Rows = ReturnType<typeof useRows>

export const sameId = (one: unknown, other: unknown) => !!one && String(one) === String(other)

export const shownOf = (message: AiMessage): Shown => ({ ...message, key: `stored ${message.id}` })

/**
 * Those of a page (the newest first) that are older than all that is shown. What was said in this visit has moved the
 * pages, so a page may begin with messages that are there already, or hold no others.
 */
export function olderIn(page: readonly AiMessage[], rows: readonly Shown[]): Shown[] {
  const known = page.map(({ id }) => rows.find((row) => sameId(row.id, id)))
  const at = known.reduce((last, row, place) => (row ? place : last), -1)
  // A question of this visit has no id here; it stands before its answer.
  const isAnswer = known[at] && !known[at].key.startsWith('stored ')
  return page
    .slice(at + (isAnswer ? 2 : 1))
    .map(shownOf)
    .reverse()
}

/** Those of the first page that came after all that is shown. */
export function newerIn(page: readonly AiMessage[], rows: readonly Shown[]): Shown[] {
  const at = page.findIndex(({ id }) => rows.some((row) => sameId(row.id, id)))
  return page
    .slice(0, at < 0 ? undefined : at)
    .map(shownOf)
    .reverse()
}

/** Whether the server is still writing an answer that nobody hears. */
export const isUnfinished = ({ type, id, lost, contentStatus, waiting }: Shown) =>
  type === 'REPLY' && !!id && !waiting && (!!lost || Number(contentStatus ?? 1) === 0)

/** An answer as the server has it by now. What was already read is not taken away. */
export const caughtUp = (row: Shown, message: AiMessage): Shown => ({
  ...row,
  ...message,
  content: message.content || row.content,
  lost: !!row.lost && Number(message.contentStatus ?? 1) === 0,
  rest: '',
  writes: undefined,
})

/** A request that came to nothing leaves the chat as it was, with the question to be sent again. */
export function undone(rows: readonly Shown[], key: string, former: Shown | undefined, why: string): Shown[] {
  if (former) return rows.map((row) => (row.key === key ? former : row))
  const at = rows.findIndex((row) => row.key === key)
  return rows.flatMap((row, place) => (place === at ? [] : place === at - 1 ? { ...row, failed: why } : row))
}

/** The projects that an answer offers; a stored one may have them as its text. */
export function projectsIn({ projectSelect, content }: AiMessage): readonly AiProject[] {
  if (projectSelect) return typeof projectSelect === 'string' ? listIn(projectSelect) : projectSelect
  const list = content?.startsWith('[') ? listIn<AiProject>(content) : []
  return list.every((project) => project?.projectId && project.projectName) ? list : []
}
