import type { Component } from 'vue'
import type { DialogMessageType } from '@/store/modules/plan'
import EventLine from './EventLine.vue'
import FileBody from './FileBody.vue'
import LoadingBody from './LoadingBody.vue'
import MeetingBody from './MeetingBody.vue'
import StickerBody from './StickerBody.vue'
import TextBody from './TextBody.vue'
import VoiceBody from './VoiceBody.vue'
import VoteBody from './VoteBody.vue'
import WordChainBody from './WordChainBody.vue'

/** What shows a message of each kind: in its bubble, or without one for an `EventLine`. */
export const bodies: Record<DialogMessageType, Component> = {
  text: TextBody,
  emoticon: StickerBody,
  file: FileBody,
  record: VoiceBody,
  meeting: MeetingBody,
  'word-chain': WordChainBody,
  vote: VoteBody,
  loading: LoadingBody,
  tag: EventLine,
  top: EventLine,
  todo: EventLine,
  notice: EventLine,
}
