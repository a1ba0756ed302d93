import { localFilesIn, removeFile } from '@/platform/files'
import { runStorage, storage } from '@/platform/storage'

/** Where drafts lie, followed by the page of the form. */
export const draftKey = 'typed:'

/**
 * What was to be sent and isn't yet lies there, followed by its name: one thing, or a list of them. No page has to be
 * open for it.
 */
export const unsentKey = `${draftKey}unsent `

/** How much the servers don't have yet. It goes when somebody ends their login. */
export const countUnsent = () =>
  storage
    .keys()
    .filter((key) => key.startsWith(unsentKey))
    .reduce((sum, key) => sum + [storage.get(key)].flat().length, 0)

/** Where they wait when a server has ended the login. */
export const asideKey = 'unfinished'

interface Aside {
  /** Whose they are. */
  id: string
  drafts: [key: string, draft: unknown][]
}

/** A form about somebody else is kept for the run only. */
const stores = [storage, runStorage]

/** What somebody was typing when a server ended their login waits for their next one, and for nobody else's. */
export function setTypedAside(id: string) {
  for (const store of stores) {
    const keys = store.keys().filter((key) => key.startsWith(draftKey))
    const drafts = keys.map((key): [string, unknown] => [key, store.get(key)])
    // There may be no room for both.
    store.remove(...keys)
    if (drafts.length) store.set(asideKey, { id, drafts } satisfies Aside)
  }
}

/** The photos and files that wait with them. */
export const filesAside = () => stores.flatMap((store) => localFilesIn(store.get(asideKey)))

/** Somebody has signed in. */
export function giveBackTyped(id: string) {
  for (const store of stores) {
    const aside = store.get<Aside>(asideKey)
    if (!aside) continue
    store.remove(asideKey)
    if (aside.id === id) for (const [key, draft] of aside.drafts) store.set(key, draft)
    else for (const path of localFilesIn(aside)) void removeFile(path)
  }
}

const lifetime = 30 * 24 * 3600 * 1000

/** Removes drafts to which nobody has come back for a month. */
export function removeOldDrafts(now = Date.now()) {
  const isOld = (key: string) => now - (storage.get<{ at?: number } | null>(key)?.at ?? now) > lifetime
  storage.remove(...storage.keys().filter((key) => key.startsWith(draftKey) && isOld(key)))
}
