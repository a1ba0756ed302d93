import { http, upload } from '@/platform/network'
import { forThisLogin } from '@/session'
import { cardURL } from '@/settings'
import { asForm, authorization } from './call'

export interface CardFront {
  name: string
  idNumber: string
  /** The ethnic group, without the word 族. */
  nationality: string
  address: string
  /** 1 a man, 2 a woman, 0 unknown. */
  gender: number
}

export interface CardBack {
  issueBY: string
  /** 2: a part of the card was not in the picture. */
  completeness?: number
}

interface Reading {
  /** Why nothing was read at all. */
  msg?: string
  front?: Omit<CardFront, 'gender'> & { gender: string }
  back?: CardBack
}

/** What stands for a field that could not be read. */
const unread = 'undefined'

/** Each reading needs a token of its own. */
async function read(ocrType: 0 | 1, photo: Blob): Promise<Reading> {
  const { body } = await forThisLogin(
    http({
      url: `${cardURL}/ocr/init`,
      method: 'POST',
      headers: asForm,
      data: { ocrType },
      reads: true,
    }),
  )
  const { token = '' } = (body ?? {}) as { token?: string }
  const reply = await forThisLogin(
    upload({
      url: `${cardURL}/ocr/scan`,
      headers: authorization,
      file: photo,
      fields: { ocrType, token },
      reads: true,
    }),
  )
  const reading = (reply.body ?? {}) as Reading
  if (!reading.front && !reading.back) throw reading.msg || '识别失败，请重试'
  return reading
}

/** Reads the side with the portrait; none when the photo doesn't show it well enough. */
export async function readFront(photo: Blob): Promise<CardFront | undefined> {
  const { front } = await read(0, photo)
  if (!front?.name || front.name === unread) return undefined
  return { ...front, gender: ['男', '女'].indexOf(front.gender) + 1 }
}

/** Reads the side with the emblem; none when the photo doesn't show it well enough. */
export async function readBack(photo: Blob): Promise<CardBack | undefined> {
  const { back } = await read(1, photo)
  return back?.issueBY && back.issueBY !== unread ? back : undefined
}
