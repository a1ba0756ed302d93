import { openOverlay } from '@/platform/overlay'
import { readBack, readFront, type CardBack, type CardFront } from '@/services/cloud'
import CardScanner from './index.vue'

/** What a side of an ID card says, and its picture as a `data:` address. */
export type ScannedSide<T> = T & { picture: string }

const scan = <T>(read: (photo: Blob) => Promise<T | undefined>, hint: string, unread: string) =>
  openOverlay<ScannedSide<T>>(CardScanner, { read, hint, unread }).result

/** Scans the side with the portrait. It tells by itself what goes wrong; none when it was closed. */
export const scanFront = () => scan<CardFront>(readFront, '请扫描身份证正面', '请上传身份证正面')

/** Scans the side with the emblem. */
export const scanBack = () => scan<CardBack>(readBack, '请扫描身份证背面', '请上传身份证国徽面')
