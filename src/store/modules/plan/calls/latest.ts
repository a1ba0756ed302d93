import { isSame } from '@/functions/values'
import { dialogOne } from '../api/dialogs'
import { messageOne } from '../api/messages'
import { taskOne } from '../api/tasks'
import { listOf, moment, type Id, type RecordsOf } from '../records'
import { columns, dialogs, plans, tasks } from '../state'
import { onEraEnd } from './era'

/*
 * The answer to a call holds the whole record as it was when the server wrote it. By the time it is here, a frame may
 * have told of a colleague's later change, or that the record is deleted. So each answer is as old as its call, and the
 * store knows when it last heard of a record, and when that went.
 */

const ask = { message: messageOne, task: (taskId: Id) => taskOne({ taskId }), dialog: dialogOne }
type Kind = keyof typeof ask
type Stored = { id: Id }

const heard = new Map<string, number>()
onEraEnd(() => heard.clear())

/** Somebody has told of a record: a frame now, or the answer to a call of then. */
export const hear = (kind: Kind, id: Id, then = moment()) =>
  heard.set(`${kind} ${id}`, Math.max(then, heard.get(`${kind} ${id}`) ?? 0))

const asked = new WeakMap<object, number>()

/** Notes when the records of an answer were asked for: itself, what it holds, and what is in its lists. */
export function date(answer: unknown, then: number) {
  const isRecord = (value: unknown) => typeof value === 'object' && value !== null
  const held = isRecord(answer) && !Array.isArray(answer) ? Object.values(answer as object) : []
  for (const one of [answer, ...held].flat()) if (isRecord(one)) asked.set(one as object, then)
}

type Field = 'id' | 'parentId' | 'planId' | 'columnId' | 'pid'
/** Where a record lies, and what it belongs to, each by the field that names it. */
type Places = Partial<Record<Field, Pick<RecordsOf<never>, 'hasGone'>>>

/** Leaves out what has gone since it was asked for, by itself or with what it belongs to. */
export function withoutGone<T extends Partial<Record<Field, Id>>>(arriving: readonly T[], places: Places) {
  const fields = Object.keys(places) as Field[]
  return arriving.filter((next) => {
    const then = asked.get(next) ?? Infinity
    return !fields.some((field) => places[field]?.hasGone(next[field], then))
  })
}

const placesOf: Record<Kind, Places> = {
  task: { id: tasks, parentId: tasks, planId: plans, columnId: columns },
  dialog: { id: dialogs },
  // The phone lets go of messages that are still there. Of those that aren't, `withdrawn` knows.
  message: {},
}

/** What is no part of a message, or the phone's own business. */
const own = ['prevId', 'nextId', 'readTime']
const saysElse = (known: object, next: object) =>
  Object.entries(next).some(([key, value]) => !own.includes(key) && !isSame(value, known[key as never]))

const renewals = new WeakMap<object, Promise<unknown>>()

/** Waits for those of the saved records that the server is asked for once more. */
export const untilLatest = (saved: object | readonly object[]) =>
  Promise.all(listOf(saved).map((one) => renewals.get(one)))

/**
 * Leaves out what has gone meanwhile, and what is older than the phone's own record and says something else. The server is
 * asked for that once more, and `save` takes what it says; if it says nothing, the answer counts. `kept` makes of a record
 * what the phone keeps of it.
 */
export function latestOf<T extends Stored>(
  kind: Kind,
  arriving: readonly T[],
  known: (id: Id) => object | undefined,
  save: (next: T) => void,
  kept: (next: T) => object = (next) => next,
): readonly T[] {
  const present = withoutGone(arriving, placesOf[kind])
  const late = present.filter((next) => {
    const then = asked.get(next)
    if (then === undefined) return false
    const before = known(next.id)
    const isLate = (heard.get(`${kind} ${next.id}`) ?? 0) > then && !!before && saysElse(before, kept(next))
    if (!isLate) hear(kind, next.id, then)
    return isLate
  })
  const renew = async (next: T) => {
    asked.set(next, moment())
    const latest = await ask[kind](next.id as never).then(
      ({ data }) => data as unknown as T,
      () => next,
    )
    save(latest)
    if (latest !== next) await untilLatest(latest)
  }
  for (const next of late) renewals.set(next, renew(next))
  return present.filter((next) => !late.includes(next))
}
