import { readonly, ref, shallowRef, watch } from 'vue'
import { runStorage, storage, type KeyValueStore } from '@/platform/storage'

/** The main server's record of whoever is signed in. */
export interface UserInfo {
  id: string
  /** Also the name in instant messaging. */
  userCode: string
  mobile: string
  name: string
  /** The picture's address; the field is spelled so on the wire. */
  avater: string
  /** "Y" once the real-name verification has passed. */
  realNameState: string
  gender?: string
}

/** What belongs to the phone, whoever holds it. All else that is stored goes with the login. */
const phoneSettings = [
  '__system:themeConf__',
  '__system:languageName__',
  '__system:keyboardConf__',
  'clientId',
  // Why the last login ended, as long as nobody has read it (`subsystems/account.ts`).
  'loginEnd',
]

/** What somebody wrote lies there, followed by their id and a blank (`unsent.ts`). */
export const typedKey = 'typed:'

/** Counts logins and their ends, so that what is drawn from the login is drawn anew. */
const changes = ref(0)

/** The login that this page knows of, once it looks out for others (`onLoginElsewhere`). */
let known: string | undefined

/** What is in this page's memory belongs to another login than the one that is stored. */
const isOver = () => known !== undefined && known !== storage.text('tocken')

/** The token of the login, or the empty text. */
export function token(): string {
  void changes.value
  return isOver() ? '' : storage.text('tocken')
}

/** Somebody is signed in. A template or a `computed` that asks follows the answer. */
export const $checkLogin = () => token() !== ''

/**
 * Answers whether the login of this moment still stands:
 * `const same = thisLogin(); const reply = await …; if (same()) keep(reply)`.
 */
export function thisLogin(): () => boolean {
  const [count, held] = [changes.value, token()]
  return () => changes.value === count && token() === held
}

/**
 * What comes for whoever is signed in now. When they have left by then it never comes: what they began stops where it
 * waits, before it does anything in the name of the next person.
 */
export function forThisLogin<T>(work: Promise<T>): Promise<T> {
  const same = thisLogin()
  return new Promise((resolve, reject) => {
    work.then(
      (value) => same() && resolve(value),
      (failure: unknown) => same() && reject(failure),
    )
  })
}

/** Storage for what belongs to the person. It goes with the login, and takes nothing while nobody is signed in. */
export const personal: KeyValueStore = {
  ...storage,
  set(key, value) {
    if ($checkLogin()) storage.set(key, value)
  },
}

const user = shallowRef(storage.get<UserInfo>('userinfo'))

/** Who is signed in, as soon as their record has come. */
export const userinfo = readonly(user)

/** The main server told the person's record anew. */
export function keepUser(record: UserInfo | null) {
  if (!record || !$checkLogin()) return
  storage.set('userinfo', record)
  storage.set('IMUserID', record.userCode)
  user.value = record
}

/** The main server said whether the person has proved who they are. It holds everywhere at once. */
export function keepVerified(verified: boolean) {
  const realNameState = verified ? 'Y' : 'N'
  if (user.value && user.value.realNameState !== realNameState) keepUser({ ...user.value, realNameState })
}

export function rememberLogin(given: string) {
  storage.set('tocken', given)
  storage.set('__system:userToken__', given)
  changes.value++
}

/** What somebody wrote waits for their next login, and nobody else sees it. */
const isOwned = (key: string) => key.startsWith(typedKey) && !key.startsWith(`${typedKey} `)
const forget = (store: KeyValueStore) =>
  store.remove(...store.keys().filter((key) => !phoneSettings.includes(key) && !isOwned(key)))

export function forgetPerson() {
  forget(storage)
  // The queries of pages that the browser could still go forward to are there too.
  forget(runStorage)
  user.value = undefined
  changes.value++
}

/** The end of a token tells logins apart. */
export const markOf = (login: string) => login.slice(-8)

// A tab that the phone has closed comes back with its pages, also after somebody else has signed in.
if (runStorage.text('login') !== markOf(storage.text('tocken'))) forget(runStorage)

/**
 * Somebody signed in or out, but not in this page: it has to begin anew. Another tab did so, or the browser kept this
 * page asleep meanwhile, for whoever goes back to it. Until then nobody is signed in here.
 */
export function onLoginElsewhere(handler: () => void) {
  const know = () => {
    known = storage.text('tocken')
    runStorage.set('login', markOf(known))
  }
  watch(changes, know, { immediate: true, flush: 'sync' })
  const look = () => isOver() && handler()
  window.addEventListener('storage', look)
  window.addEventListener('pageshow', look)
  document.addEventListener('visibilitychange', look)
}
