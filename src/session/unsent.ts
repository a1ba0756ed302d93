import { effectScope, shallowReactive, watch } from 'vue'
import { localFilesIn } from '@/platform/files'
import { runStorage, storage, type KeyValueStore } from '@/platform/storage'
import { $checkLogin, thisLogin, typedKey, userinfo } from './person'

/*
 * What was written and isn't at its server yet: forms, words that save themselves, messages. It lies under the id of
 * whoever wrote it, and nothing else in the app knows where.
 */

export interface Unsent<T> {
  /** None: nothing waits. */
  data?: T
  /** What the server had before, where colleagues may change it meanwhile. */
  before?: unknown
  /** "unknown": it went out, and no reply has come. It may have been done all the same. */
  state: 'typed' | 'unknown'
  /** From the tap that sends it until its end, also when whoever tapped has left. No restart of the app knows of it. */
  isOnItsWay?: boolean
  /** What it is called, if people should know of it before it is lost. */
  words?: string
  /** The page that sends it, for whoever isn't there. */
  page?: string
  /** For which turn of its matter it was sent. */
  round?: string
  /** Where the person sees whether it arrived, and the path, where nothing else leads there. */
  seenIn?: string
  seenAt?: string
  /** What stood in `data` when it went out. */
  sent?: unknown
  /** Before it is sent again, the form finds out by itself whether it has arrived. */
  findsOut?: boolean
}

interface Open {
  record: Unsent<unknown>
  isSameLogin: () => boolean
  keep: () => void
}
const open = new Map<string, Open>()

const stores = [storage, runStorage]
const all = (store: KeyValueStore) => store.keys().filter((key) => key.startsWith(typedKey))
const ownPlace = () => `${typedKey}${userinfo.value?.id ?? ''} `
const ownKeys = (store: KeyValueStore) => store.keys().filter((key) => key.startsWith(ownPlace()))

/**
 * What is written about something: the same record for all who ask, also after a restart of the app. What is about
 * somebody else lies in `runStorage`, and lasts for the run.
 */
export function unsentOf<T>(about: string, store = storage): Unsent<T> {
  const present = open.get(about)
  if (present?.isSameLogin()) return present.record as Unsent<T>
  const isSameLogin = thisLogin()
  let key = ownPlace() + about
  const stored = store.get<Unsent<T>>(key)
  const record: Unsent<T> = shallowReactive({
    ...stored,
    // Earlier versions of the app had more states, for what had left the phone.
    state: (stored?.state ?? 'typed') === 'typed' ? 'typed' : 'unknown',
  })

  function keep() {
    const place = ownPlace() + about
    if (isSameLogin() && (store !== storage || $checkLogin())) {
      if (key !== place) {
        // The person's id has come after their first words, or after nothing: then their old ones still wait.
        store.remove(key)
        key = place
        if (record.data === undefined) return void Object.assign(record, store.get<Unsent<T>>(key))
      }
    } else if (store.get(key) === undefined) return
    if (record.data === undefined) return store.remove(key)
    try {
      store.set(key, { ...record, isOnItsWay: undefined, at: Date.now() })
    } catch (failure) {
      // It is still on the screen; only a restart of the app will miss what was written last.
      console.warn('The phone has no room for a draft:', failure)
    }
  }
  effectScope(true).run(() => watch(record, keep, { flush: 'sync' }))
  open.set(about, { record, isSameLogin, keep })
  return record
}

watch(
  () => userinfo.value?.id,
  (id) => {
    open.forEach(({ keep }) => keep())
    // What somebody else had found out about a third person is none of their business.
    if (id) runStorage.remove(...all(runStorage).filter((key) => !key.startsWith(ownPlace())))
  },
  { flush: 'sync', immediate: true },
)

/** What is written about something, for lists that ask about hundreds. */
export const writtenOf = <T>(about: string): T | undefined => storage.get<Unsent<T>>(ownPlace() + about)?.data

/**
 * Of something of which several can be written, each with a "#" and its place behind the name: what waits for somebody.
 * What is on its way doesn't, nor does what lies in a place that `isInUse`.
 */
export function waitingLike<T>(about: string, isInUse: (place: string) => boolean, store = storage) {
  const names = new Set([...ownKeys(store).map((key) => key.slice(ownPlace().length)), ...open.keys()])
  return [...names].flatMap((name): Unsent<T>[] => {
    if (!`${name} #`.startsWith(`${about} #`) || isInUse(name.slice(about.length + 2))) return []
    const record = unsentOf<T>(name, store)
    if (record.isOnItsWay) return []
    if (record.data !== undefined) return [record]
    open.delete(name)
    return []
  })
}

/** Nothing of it is on its way, nor may it have arrived. */
export const isOnlyTyped = ({ state, isOnItsWay }: Unsent<unknown>) => state === 'typed' && !isOnItsWay

/** What would be lost with the login, and isn't just a text in its field. */
export const unsentThings = () =>
  stores.flatMap((store) =>
    ownKeys(store).flatMap((key) => {
      const record = store.get<Unsent<unknown>>(key)
      return record?.words ? { ...record, about: key.slice(ownPlace().length) } : []
    }),
  )

/** Gives up what is written about things whose names begin so, or all: the person ends their login. */
export function forgetUnsent(beginning = '') {
  const isMeant = (about: string) => about.startsWith(beginning)
  if (beginning) open.forEach(({ record }, about) => isMeant(about) && (record.data = undefined))
  for (const store of stores)
    store.remove(...ownKeys(store).filter((key) => isMeant(key.slice(ownPlace().length))))
}

/** The photos and files that wait with what was written, whoever wrote it. */
export const unsentFiles = () =>
  stores.flatMap((store) => all(store).flatMap((key) => localFilesIn(store.get(key))))

const lifetime = 30 * 24 * 3600 * 1000

/** Removes what nobody has come back to for a month. */
export function removeOldUnsent(now = Date.now()) {
  const isOld = (key: string) => now - (storage.get<{ at?: number } | null>(key)?.at ?? now) > lifetime
  storage.remove(...all(storage).filter(isOld))
}
