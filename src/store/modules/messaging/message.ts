/*
 * Holds the loaded history of one conversation, the addresses of its pictures for a preview, and
 * whether older messages remain. Older pages go in front and new messages at the end, and the
 * pictures follow the same order. Messages are matched by `clientMsgID` when they are changed or
 * deleted.
 */
import { defineStore } from 'pinia'
import { updated, without } from './lists'
import { askService } from './service'

interface Picture {
  sourcePicture?: { url: string }
  snapshotPicture?: { url: string }
}

/** A message as the service's own history has it. */
export interface HistoryMessage extends Record<string, unknown> {
  clientMsgID: string
  contentType: number
  status?: number
  sendID?: string
  pictureElem?: Picture
  notificationElem?: { detail?: string }
  quoteElem?: { quoteMessage: HistoryMessage }
}

const kinds = { picture: 102, quote: 114, notification: 1400, revoked: 2101 }
const succeeded = 2
const page = 20

/**
 * The detail is JSON text. Anything that doesn't parse, the empty default included, gives
 * undefined instead of throwing, so one bad notice can't stop the collecting.
 */
function pictureIn(detail = ''): string | undefined {
  try {
    const { mixType, pictureElem } = JSON.parse(detail) as { mixType?: number; pictureElem?: Picture }
    return mixType === 1 ? pictureElem?.sourcePicture?.url : undefined
  } catch {
    return undefined
  }
}

/** The addresses of the pictures among messages, also of those in notices. */
export const filterPreviewImage = (messages: readonly HistoryMessage[]): string[] =>
  messages.flatMap(({ contentType, pictureElem, notificationElem }) => {
    // `flatMap` drops an empty array, so a picture without an address leaves no gap.
    if (contentType === kinds.picture) return pictureElem?.sourcePicture?.url ?? []
    return contentType === kinds.notification ? (pictureIn(notificationElem?.detail) ?? []) : []
  })

interface HistoryQuery extends Record<string, unknown> {
  startClientMsgID?: string
  lastMinSeq?: number
}

/** A conversation as the service has it, the oldest message first. */
export const useMessageStore = defineStore('message', {
  state: () => ({
    historyMessageList: [] as HistoryMessage[],
    previewImageList: [] as string[],
    hasMoreMessage: true,
    quoteMessage: undefined as HistoryMessage | undefined,
  }),
  actions: {
    async getHistoryMesageList(query: HistoryQuery) {
      type Page = { messageList?: HistoryMessage[]; isEnd?: boolean; lastMinSeq?: number }
      // A query without a start, or with a `lastMinSeq` of 0, counts as the first page and
      // replaces what is there.
      const isFirst = !query.startClientMsgID && !query.lastMinSeq
      try {
        const answer = (await askService<Page>('getHistoryMessageList', query)) ?? {}
        const { messageList = [], isEnd, lastMinSeq = 0 } = answer
        const [messages, pictures] = isFirst ? [[], []] : [this.historyMessageList, this.previewImageList]
        this.historyMessageList = [...messageList, ...messages]
        this.previewImageList = [...filterPreviewImage(messageList), ...pictures]
        // A full page is exactly 20 messages; 19 mean the end even without `isEnd`. The size isn't
        // added to the query here, so whoever sets it must keep to the same number.
        this.hasMoreMessage = !isEnd && messageList.length === page
        return { emptyFlag: !messageList.length, lastMinSeq }
      } catch {
        this.historyMessageList = []
        return { emptyFlag: true, lastMinSeq: 0 }
      }
    },
    pushNewPreviewImage(address: string) {
      this.previewImageList = [...this.previewImageList, address]
    },
    pushNewMessage(message: HistoryMessage) {
      this.historyMessageList = [...this.historyMessageList, message]
      // A message with another status adds no picture yet; `updateOneMessage` can add it later
      // through `isSuccess`.
      if (message.status === succeeded) this.previewImageList.push(...filterPreviewImage([message]))
    },
    updateOneMessage(
      message: HistoryMessage,
      { keyWords, isSuccess = false }: { keyWords?: object; isSuccess?: boolean } = {},
    ) {
      const old = this.historyMessageList.find(({ clientMsgID }) => clientMsgID === message.clientMsgID)
      // For an unknown message nothing changes, the pictures included.
      if (!old) return
      // With `keyWords` only those fields are laid over the old message; otherwise the given
      // message takes its place whole, so it must be complete.
      const next = keyWords ? { ...old, ...keyWords } : message
      this.historyMessageList = updated(this.historyMessageList, 'clientMsgID', next)
      if (isSuccess && !keyWords) this.previewImageList.push(...filterPreviewImage([message]))
    },
    deleteMessages(messages: readonly HistoryMessage[]) {
      for (const message of messages)
        this.historyMessageList = without(this.historyMessageList, 'clientMsgID', message)
    },
    resetMessageState() {
      // Pinia builds the state anew from `state()`, which also sets `hasMoreMessage` back to true.
      this.$reset()
    },
    updateMessageNicknameAndFaceUrl(sender: {
      sendID: string
      senderFaceUrl: string
      senderNickname: string
    }) {
      this.historyMessageList = this.historyMessageList.map((message) =>
        message.sendID === sender.sendID ? { ...message, ...sender } : message,
      )
    },
    /** What quotes a withdrawn message says so. */
    updateQuoteMessageRevoke({ clientMsgID }: { clientMsgID: string }) {
      // Only the copy inside the quoting message gets the revoked type. The withdrawn message
      // itself isn't changed here, and its new objects keep the old ones untouched.
      this.historyMessageList = this.historyMessageList.map((message) => {
        const quoted = message.quoteElem?.quoteMessage
        if (message.contentType !== kinds.quote || quoted?.clientMsgID !== clientMsgID) return message
        return { ...message, quoteElem: { quoteMessage: { ...quoted, contentType: kinds.revoked } } }
      })
    },
  },
})
