/*
 * All that the store does. It loads with the first action; `index.ts` names what pages may call.
 */
import './stored'
import './calls/remedies'
import './tasks/lacks'
import { untilLatest } from './calls/latest'
import * as dialogs from './dialogs/cache'
import * as messages from './messages/cache'
import * as tasks from './tasks/cache'

export * from './calls/call'
export * from './calls/loads'
export * from './calls/spinner'
export * from './dialogs/cache'
export * from './dialogs/sync'
export * from './dialogs/todos'
export * from './dialogs/views'
export * from './files/assistant'
export * from './files/cache'
export * from './messages/audio'
export * from './messages/cache'
export * from './messages/pages'
export * from './messages/read'
export * from './plans/cache'
export * from './plans/changes'
export * from './plans/load'
export * from './plans/parameters'
export * from './socket/connection'
export * from './socket/streams'
export * from './stored'
export * from './tasks/cache'
export * from './tasks/changes'
export * from './tasks/details'
export * from './tasks/load'
export * from './tasks/signals'
export * from './users/basicData'
export * from './users/basics'
export * from './users/person'
export * from './users/settings'

/** The store itself goes on at once; a page reads what it has saved. */
const untilItStands =
  <T extends object>(save: (records: T) => void) =>
  (records: T) => {
    save(records)
    return untilLatest(records)
  }
export const saveDialog = untilItStands(dialogs.saveDialog)
export const saveDialogMsg = untilItStands(messages.saveDialogMsg)
export const saveTask = untilItStands(tasks.saveTask)
