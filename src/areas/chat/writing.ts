import { computed, shallowRef, watch } from 'vue'
import { formatMsgBasic } from '@/functions/addresses'
import { unsentOf } from '@/session'
import { usePlanStore, type DialogMessage, type TextContent } from '@/store/modules/plan'
import { fromMarkup, mentionSign, nothing, toMarkup, type Mention, type Written } from './markup'
import type { Place } from './loading'

interface Draft {
  extra_draft_content?: string
  /** The message that the next one answers, or with "update" replaces. */
  extra_quote_id?: number
  extra_quote_type?: 'reply' | 'update'
}

/** The draft of a conversation stands in its record; that of a thread has a place of its own. */
function useDraft({ dialogId, msgId }: Place) {
  const plan = usePlanStore()
  if (!msgId) {
    return {
      draft: computed((): Draft | undefined => plan.dialogById(dialogId)),
      keep: ({ extra_draft_content, ...quote }: Draft) => {
        if (extra_draft_content !== undefined)
          void plan.saveDialogDraft({ id: dialogId, extra_draft_content })
        if ('extra_quote_id' in quote) void plan.saveDialog({ id: dialogId, ...quote })
      },
    }
  }
  const thread = unsentOf<Draft>(`thread ${msgId}`)
  return {
    draft: computed(() => thread.data),
    keep(fields: Draft) {
      const next = { ...thread.data, ...fields }
      thread.data = next.extra_draft_content || next.extra_quote_id ? next : undefined
    },
  }
}

/** What was written, and the message that it answered, before another message was edited. */
interface Aside {
  markup: string
  quoteId: number
}

/** The words of a message as the box shows them. */
function writtenIn({ text = '', type }: TextContent): Written {
  const content = formatMsgBasic(text)
  return type === 'md' ? { text: content, signs: [] } : fromMarkup(content)
}

/** An answer in which only the author is named says nothing. */
const withoutName = (written: Written) => (written.text.trim() === written.signs[0]?.sign ? nothing : written)

/** What is written in a chat, and the message that it answers or changes. */
export function useWriting(place: Place) {
  const { draft, keep } = useDraft(place)
  /** Where the draft waits while a message is edited. */
  const aside = unsentOf<Aside>(`aside ${place.dialogId} ${place.msgId}`)

  const written = shallowRef<Written>(nothing)
  const text = computed({
    get: () => written.value.text,
    set: (text) => write({ ...written.value, text }),
  })

  function write(next: Written) {
    written.value = next
    keep({ extra_draft_content: toMarkup(next) })
  }

  // The record of a conversation may come after its page.
  watch(
    () => draft.value && true,
    () => {
      const kept = draft.value?.extra_draft_content
      if (kept && !written.value.text) written.value = fromMarkup(kept)
    },
    { immediate: true },
  )

  const quoteId = computed(() => draft.value?.extra_quote_id ?? 0)
  /** The message that is changed, or 0. */
  const editedId = computed(() => (draft.value?.extra_quote_type === 'update' ? quoteId.value : 0))
  /** The message that the next one answers, or 0. */
  const replyId = computed(() => place.msgId || (editedId.value ? 0 : quoteId.value))

  const quote = (id: number, type: 'reply' | 'update' = 'reply') =>
    keep({ extra_quote_id: id, extra_quote_type: type })

  /** Ends the answer or the edit; what an edit interrupted comes back. */
  function cancel() {
    if (!editedId.value) {
      write(withoutName(written.value))
      return quote(0)
    }
    const { markup = '', quoteId = 0 } = aside.data ?? {}
    aside.data = undefined
    write(fromMarkup(markup))
    quote(quoteId)
  }

  function reply(message: DialogMessage, author?: Mention) {
    if (quoteId.value) {
      cancel()
      write(withoutName(written.value))
    }
    quote(message.id)
    if (!author) return
    const sign = mentionSign(author)
    const { text, signs } = written.value
    if (!signs.some(({ markup }) => markup.includes(`data-id="${author.id}"`)))
      write({ text: `${sign.sign} ${text}`, signs: [sign, ...signs] })
  }

  function edit(message: DialogMessage<'text'>) {
    if (!editedId.value) aside.data = { markup: toMarkup(written.value), quoteId: quoteId.value }
    quote(message.id, 'update')
    write(writtenIn(message.msg))
  }

  /** Puts the words of a message that was not sent before what stands there. */
  function takeBack({ msg, replyId }: DialogMessage<'text'>) {
    const { text, signs } = writtenIn(msg)
    const rest = written.value
    write({ text: rest.text ? `${text}\n${rest.text}` : text, signs: [...signs, ...rest.signs] })
    if (replyId && !quoteId.value) quote(replyId)
  }

  /** Mentions somebody at a place in the text. */
  function mention(who: Mention, at = written.value.text.length) {
    const sign = mentionSign(who)
    const { text, signs } = written.value
    const before = signs.filter((one) => text.slice(0, at).includes(one.sign)).length
    write({
      text: `${text.slice(0, at)}${sign.sign} ${text.slice(at)}`,
      signs: [...signs.slice(0, before), sign, ...signs.slice(before)],
    })
  }

  return {
    written,
    text,
    quoteId,
    editedId,
    replyId,
    reply,
    edit,
    takeBack,
    mention,
    cancel,
    clear: () => write(nothing),
  }
}

export type Writing = ReturnType<typeof useWriting>
