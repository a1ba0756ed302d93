import { shallowReactive } from 'vue'
import type { ScannedSide } from '../CardScanner/open'
import { toast, whileLoading } from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import { uploadPhoto } from '@/utils/api/photos'

/** One side of the card. */
export interface Side<T> {
  /** What was read, with its picture. */
  card: ScannedSide<T> | undefined
  /** Where the main server keeps the picture; empty until it has it. */
  address: string
  /** The picture didn't get through. */
  failed: boolean
  scan(): Promise<void>
  send(): Promise<void>
  remove(): void
}

/** Each side keeps its own: a new scan of one leaves the other alone. `sends` is false where the server needs no picture. */
export function useSide<T>(scan: () => Promise<ScannedSide<T> | undefined>, sends = true): Side<T> {
  const side: Side<T> = shallowReactive({
    card: undefined,
    address: '',
    failed: false,
    async scan() {
      const card = await scan()
      if (!card) return
      side.card = card
      if (sends) await side.send()
    },
    async send() {
      const { card } = side
      if (!card) return
      side.address = ''
      side.failed = false
      try {
        const address = await whileLoading(uploadPhoto(card.picture), '加载中', { mask: true })
        // A late answer counts only for its own scan.
        if (side.card === card) side.address = address
      } catch (failure) {
        if (side.card !== card) return
        side.failed = true
        toast(failure instanceof NoReply ? '网络请求失败' : '接口网络请求失败')
      }
    },
    remove() {
      side.card = undefined
      side.address = ''
      side.failed = false
    },
  })
  return side
}
