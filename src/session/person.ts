import { readonly, ref, shallowRef } from 'vue'
import { runStorage, storage, type KeyValueStore } from '@/platform/storage'
import { asideKey, giveBackTyped } from './drafts'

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
  asideKey,
]

/** Counts logins and their ends, so that what is drawn from the login is drawn anew. */
const changes = ref(0)

/** The token of the login, or the empty text. */
export function token(): string {
  void changes.value
  return storage.text('tocken')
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

/** Another tab has changed the login that this one began with. */
let isOver = false

/** Storage for what belongs to the person. It goes with the login, and takes nothing while nobody is signed in. */
export const personal: KeyValueStore = {
  ...storage,
  set(key, value) {
    if ($checkLogin() && !isOver) storage.set(key, value)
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
  giveBackTyped(record.id)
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

export function forgetPerson() {
  storage.remove(...storage.keys().filter((key) => !phoneSettings.includes(key)))
  // The queries of pages that the browser could still go forward to are there too.
  runStorage.remove(...runStorage.keys().filter((key) => key !== asideKey))
  user.value = undefined
  changes.value++
}

/**
 * Another tab of the browser signed somebody in or out. They share what is stored, but not what is in memory: this one
 * has to begin anew, and what it still writes until then would be the next person's.
 */
export function onLoginElsewhere(handler: () => void) {
  window.addEventListener('storage', ({ key, oldValue, newValue }) => {
    if (key !== null && (key !== 'tocken' || oldValue === newValue)) return
    isOver = true
    handler()
  })
}
