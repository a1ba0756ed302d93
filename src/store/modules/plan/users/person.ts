import { personal, token } from '@/session'
import { currentUser } from '../api/users'
import type { CallResult } from '../calls/call'
import { endEra, era, sharing } from '../calls/era'
import { CallFailure, parameterError } from '../calls/failure'
import { sameId } from '../records'
import { clearPerson, clearProject, state, users } from '../state'
import { getBasicData } from './basicData'
import { saveUserBasic } from './basics'
import type { PlanUserInfo } from './types'

/** Forms read the person's record from storage, so it is kept there whole. */
function saveUserInfo(record: PlanUserInfo) {
  const userInfo = { ...record, userId: record.id, nickname: record.name }
  state.userInfo = userInfo
  state.userId = record.id
  state.userToken = record.token
  state.userIsAdmin = Boolean(record.isAdmin || record.identity?.includes('admin'))
  state.projectId = record.projectId ?? ''
  state.projectName = record.projectName ?? ''
  personal.set('userInfo', userInfo)
}

/** Learns who is signed in to the plan server, and loads what they begin with. */
export const getUserInfo = (): Promise<CallResult<PlanUserInfo>> =>
  sharing('user', async () => {
    const own = era()
    const asked = currentUser().then(({ data, msg }) => {
      if (!data?.id) throw new CallFailure(404, '没有找到您的消息账号')
      return { data, msg }
    })
    const answer = await asked.catch((failure: unknown) => {
      // Without the record no conversations come.
      if (!own.aborted) state.dialogsFailure = failure
      throw failure
    })
    const { id, name, userimg, email } = answer.data
    if (state.userInfo && !sameId(state.userInfo.id, id)) leavePerson()
    saveUserInfo(answer.data)
    users.delete(id)
    saveUserBasic({ userId: id, nickname: name, userimg, email })
    getBasicData()
    return answer
  })

/**
 * A page that opens with the app may ask for the person's records before the plan server has told who they are.
 * Where nobody is signed in, the records go.
 */
export async function whenPersonKnown(records: { clear(): void }) {
  if (!state.userId && token()) await getUserInfo()
  if (state.userId) return
  records.clear()
  throw parameterError()
}

/** Lets go of everything that belongs to a person: the connections, the caches and what is under way. */
export function leavePerson() {
  endEra('person')
  clearPerson()
}

/**
 * Lets go of what belongs to the project that was current. Who is signed in stays known; their record in the new
 * project has to be learned before anything of it loads.
 */
export function handleClearCache() {
  endEra('project')
  clearProject()
  personal.remove('__system:userToken__')
  state.userToken = token() || state.userToken
}
