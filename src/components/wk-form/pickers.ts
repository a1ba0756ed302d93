import { useAsk } from '@/platform/pages'
import type { Chosen } from './people'

/** What a page is asked for on which people, options or tags are chosen. */
type Picking<T> = {
  title: string
  /** How many at most; without it as many as wanted. */
  maxlength?: number
  /** What is chosen already. */
  defaultVal?: readonly T[]
  /** Nothing but these is offered. */
  list?: readonly T[] | null
}

export const useUserPicker = <About extends unknown[]>(
  receive: (people: readonly Chosen[], ...about: About) => unknown,
  ready?: () => boolean,
): ((picking: Picking<Chosen>, ...about: About) => void) =>
  useAsk('/pages_examine/selectList/user', receive, { ready })

type Entry = Record<string, unknown>

/** `formType` names what to offer where there is no list; the fields are those of an entry. */
export const useOptionPicker = (
  receive: (entries: readonly Entry[]) => unknown,
): ((picking: Picking<Entry> & { formType?: string; labelField?: string; valueField?: string }) => void) =>
  useAsk('/pages_examine/selectList/options', receive)

export interface Tag {
  name: string
  color?: string
}
export interface TagGroup {
  name: string
  labelList?: Tag[] | null
}

export const useTagPicker = (
  receive: (tags: readonly Tag[]) => unknown,
): ((picking: Omit<Picking<Tag>, 'list'> & { list: readonly TagGroup[] }) => void) =>
  useAsk('/pages_examine/selectList/tag', receive)
