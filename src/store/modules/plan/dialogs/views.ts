import { onEraEnd } from '../calls/era'
import { sameId, type Id } from '../records'
import { dialogs, messages, state } from '../state'
import { saveDialog } from './cache'
import { keepDraft } from './drafts'

/** How many messages a closed conversation keeps, and how many are asked for at a time. */
export const dialogMsgKeep = 25

const digits = (value: Id | undefined) => (/^\d+$/.test(String(value)) ? Number(value) : 0)

interface Opening {
  dialogId: Id
  dialogMsgId?: Id
  searchMsgId?: Id
}

/** Makes a conversation the current one, at a message if it is named; 0 leaves it. */
export function openDialog(opening: Id | Opening) {
  const { dialogId, dialogMsgId, searchMsgId } =
    typeof opening === 'object' ? opening : { dialogId: opening, dialogMsgId: 0, searchMsgId: 0 }
  state.dialogId = digits(dialogId)
  state.dialogMsgId = digits(dialogMsgId)
  state.dialogSearchMsgId = digits(searchMsgId)
}

/** The conversations that were opened, the latest last. */
let history: string[] = []
onEraEnd(() => (history = []))

/** Files an open chat view. After very many conversations the messages of the earliest are let go. */
export function saveInDialog(view: { uid: Id; dialogId: Id }) {
  const next = { ...view, dialogId: Number(view.dialogId) }
  state.dialogIns = [...state.dialogIns.filter(({ uid }) => uid !== view.uid), next]
  const id = String(view.dialogId)
  history = [...history.filter((other) => other !== id), id]
  if (messages.list.value.length <= 5000 || history.length <= 500) return
  const open = new Set(state.dialogIns.map(({ dialogId }) => String(dialogId)))
  const dropped = new Set(history.slice(0, -500).filter((other) => !open.has(other)))
  history = history.filter((other) => !dropped.has(other))
  messages.retain(({ dialogId }) => !dropped.has(String(dialogId)))
}

export function forgetInDialog(uid: Id) {
  state.dialogIns = state.dialogIns.filter((view) => view.uid !== uid)
}

export const openViews = (dialogId: Id) => state.dialogIns.filter((view) => sameId(view.dialogId, dialogId))

/** Of a conversation that nobody looks at, only the newest messages stay, and none from before a gap. */
export function keepNewest(dialogId: Id, gap = 0) {
  if (openViews(dialogId).length) return
  const all = messages.of(dialogId)
  all.forEach(({ id }, at) => (id <= gap || at < all.length - dialogMsgKeep) && messages.delete(id))
}

/** A chat was left: its draft shows in the list. Up to the `gap`, the phone may lack messages. */
export function closeDialog(dialogId: Id, gap?: number) {
  const dialog = dialogs.get(digits(dialogId))
  if (dialog) saveDialog({ id: dialog.id, extra_draft_has: dialog.extra_draft_content ? 1 : 0 })
  keepNewest(dialogId, gap)
}

const drafts = new Map<string, ReturnType<typeof setTimeout>>()
onEraEnd(() => {
  drafts.forEach(clearTimeout)
  drafts.clear()
})

/** Keeps what is written but not sent, once the typing rests. The list shows it after the chat was left. */
export function saveDialogDraft({ id, extra_draft_content }: { id: Id; extra_draft_content: string }) {
  keepDraft({ ...dialogs.get(id), id, extra_draft_content })
  clearTimeout(drafts.get(String(id)))
  const save = () => {
    drafts.delete(String(id))
    const extra_draft_has = extra_draft_content ? 1 : 0
    saveDialog({ id, extra_draft_content, ...(!sameId(id, state.dialogId) && { extra_draft_has }) })
  }
  drafts.set(String(id), setTimeout(save, extra_draft_content ? 600 : 0))
}
