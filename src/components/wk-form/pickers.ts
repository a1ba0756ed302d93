import { ask } from '@/platform/pages'
import type { Chosen } from './people'

/** What a page is asked for on which people, options or tags are chosen. */
interface Picking<T> {
  title: string
  /** How many at most; without it as many as wanted. */
  maxlength?: number
  /** What is chosen already. */
  defaultVal?: readonly T[]
  /** Nothing but these is offered. */
  list?: readonly T[] | null
}

export const pickUsers = (picking: Picking<Chosen>) =>
  ask<readonly Chosen[]>('/pages_examine/selectList/user', { ...picking })

type Entry = Record<string, unknown>

/** `formType` names what to offer where there is no list; the fields are those of an entry. */
export const pickOptions = (
  picking: Picking<Entry> & { formType?: string; labelField?: string; valueField?: string },
) => ask<readonly Entry[]>('/pages_examine/selectList/options', { ...picking })

export interface Tag {
  name: string
  color?: string
}
export interface TagGroup {
  name: string
  labelList?: Tag[] | null
}

export const pickTags = (picking: Omit<Picking<Tag>, 'list'> & { list: readonly TagGroup[] }) =>
  ask<readonly Tag[]>('/pages_examine/selectList/tag', { ...picking })
