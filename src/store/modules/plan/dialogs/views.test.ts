import { expect, test, vi } from 'vitest'
import { forgetFile, saveFile } from '../files/cache'
import { saveDialogMsg } from '../messages/cache'
import { dialogs, files, messages, state } from '../state'
import { planServer } from '../testServer'
import { handleClearCache } from '../users/person'
import { saveDialog } from './cache'
import { closeDialog, openDialog, saveDialogDraft, saveInDialog } from './views'

const said = (id: number, dialogId: number) => ({ id, dialogId, userId: 8, readTime: 'then' })

test('a draft shows in the list once the chat was left, an emptied one goes at once', async () => {
  vi.useFakeTimers()
  planServer()
  saveDialog({ id: 1 })
  openDialog(1)
  saveDialogDraft({ id: 1, extra_draft_content: '明' })
  saveDialogDraft({ id: 1, extra_draft_content: '明天' })
  await vi.advanceTimersByTimeAsync(700)
  expect(dialogs.get(1)).toEqual({ id: 1, extra_draft_content: '明天' })
  closeDialog(1)
  openDialog(0)
  expect(dialogs.get(1)?.extra_draft_has).toBe(1)
  saveDialogDraft({ id: 1, extra_draft_content: '' })
  await vi.advanceTimersByTimeAsync(0)
  expect(dialogs.get(1)).toMatchObject({ extra_draft_content: '', extra_draft_has: 0 })
  vi.useRealTimers()
})

test('what was typed survives another project and a restart, until it is sent', async () => {
  planServer()
  saveDialog({ id: 1, extra_quote_id: 5, extra_quote_type: 'reply' })
  // The project changes before the typing rests.
  saveDialogDraft({ id: 1, extra_draft_content: '明天' })
  handleClearCache()
  const typed = { extra_draft_content: '明天', extra_quote_id: 5, extra_quote_type: 'reply' }
  saveDialog({ id: 1, name: '安全' })
  expect(dialogs.get(1)).toMatchObject({ ...typed, extra_draft_has: 1 })
  saveDialogDraft({ id: 1, extra_draft_content: '' })
  handleClearCache()
  saveDialog({ id: 1, name: '安全' })
  expect(dialogs.get(1)).toEqual({ id: 1, name: '安全' })
})

test('a closed chat keeps its newest messages, and very many chats only the latest', () => {
  planServer()
  saveDialogMsg(Array.from({ length: 30 }, (_, at) => said(at + 1, 1)))
  closeDialog(1)
  expect(messages.list.value.map(({ id }) => id)).toEqual(Array.from({ length: 25 }, (_, at) => at + 6))

  saveDialogMsg(Array.from({ length: 5000 }, (_, at) => said(at + 100, 1 + (at % 502))))
  for (let dialogId = 1; dialogId <= 502; dialogId++) {
    if (dialogId > 2) state.dialogIns = state.dialogIns.filter((view) => view.dialogId === 1)
    saveInDialog({ uid: dialogId, dialogId })
  }
  const left = new Set(messages.list.value.map(({ dialogId }) => dialogId))
  expect([left.size, left.has(1), left.has(2)]).toEqual([501, true, false])
})

test('a forgotten folder goes with all that lies in it', () => {
  planServer()
  saveFile([{ id: 1 }, { id: 2, pid: 1, _load: true }, { id: 3, pid: 2 }, { id: 4 }])
  saveFile({ id: 2, name: '图纸' })
  expect(files.get(2)).toEqual({ id: 2, pid: 1, name: '图纸', _load: true, _edit: false })
  forgetFile(1)
  expect(files.list.value.map(({ id }) => id)).toEqual([4])
})
