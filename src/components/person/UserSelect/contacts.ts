import { onScopeDispose, shallowReactive } from 'vue'
import { latestOnly } from '@/composables/latest'
import { secondsOf } from '@/functions/times'
import { usePlanStore } from '@/store/modules/plan'
import { searchUsers, type Contact } from '@/store/modules/plan/api/users'
import { useProjectStore } from '@/store/modules/project'
import { keysOf, type Entry, type UserOptions } from './choice'

/** What the plan server found, by what it was asked. */
export type Found = Map<string, readonly Contact[]>

const entryOf = ({ userId, name, nickname, bot }: Contact): Entry => ({
  userId,
  type: 'user',
  name: name || nickname || undefined,
  bot,
})

/** Searches the contacts of the current project. `found` keeps the answers, to show them at once the next time. */
export function useContacts(options: UserOptions, found: Found) {
  const plan = usePlanStore()
  const project = useProjectStore()
  const begin = latestOnly()
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  const request = (key: string) => ({
    key,
    planId: options.planId ?? 0,
    noPlanId: options.noPlanId ?? 0,
    dialogId: options.dialogId ?? 0,
    bot: options.showBot && key ? 2 : 0,
    disable: options.showDisable && key ? 2 : 0,
    take: 50,
    projectId: project.current?.projectId ?? '',
  })

  function show(people: readonly Contact[]) {
    const left = keysOf(options.NoShow)
    contacts.entries = people.filter(({ userId }) => !left.has(String(userId))).map(entryOf)
  }

  async function ask(data: ReturnType<typeof request>, isLatest: () => boolean) {
    try {
      const answer = await searchUsers(data)
      const people = answer.data ?? []
      // Their pictures needn't be asked for once more.
      const _time = secondsOf()
      for (const person of people) void plan.saveUserBasic({ ...person, _time })
      found.set(JSON.stringify(data), people)
      if (isLatest()) show(people)
    } catch (failure) {
      if (!isLatest()) return
      contacts.entries = []
      contacts.failure = failure
    } finally {
      if (isLatest()) contacts.busy = false
    }
  }

  const contacts = shallowReactive({
    entries: [] as readonly Entry[],
    /** A search waits for the typing to rest, or runs. */
    busy: false,
    failure: undefined as unknown,
    search(words: string) {
      const isLatest = begin()
      const data = request(words)
      // Those whom the words before have found are not to be taken for an answer.
      show(found.get(JSON.stringify(data)) ?? [])
      clearTimeout(timer)
      contacts.failure = undefined
      contacts.busy = true
      timer = setTimeout(() => ask(data, isLatest), found.size ? 300 : 0)
    },
  })
  return contacts
}
