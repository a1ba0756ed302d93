import { ecb } from '@noble/ciphers/aes.js'
import { request } from '@/utils/request'

/* What the captcha server serves: its kind of challenge, and the width and height at which it measures. */
const CAPTCHA_TYPE = import.meta.env.VITE_CAPTCHA_TYPE || 'slider'
const IMG_BASELINE_WIDTH = 310
const POINT_Y = 5

export interface CaptchaChallenge {
  token: string
  /** Encrypts what belongs to this challenge, and nothing else: so it does without an initial vector. */
  secretKey: string
  originalImageBase64?: string
  jigsawImageBase64?: string
}

export interface CaptchaReply {
  repCode?: string | number | null
  repMsg?: string | null
  repData?: CaptchaChallenge | null
  code?: string | number
}

const ask = (name: string, data: object): Promise<CaptchaReply> =>
  request({
    url: `/plan-api/system/captcha/${name}`,
    method: 'POST',
    data: { captchaType: CAPTCHA_TYPE, ...data },
    options: { load: false, raw: true },
  })

export const getCaptcha = () => ask('get', {})
export const checkCaptcha = (token: string, pointJson: string) => ask('check', { token, pointJson })

const accepted: unknown[] = ['0000', '000', '0', '200', 0, 200]
export const isCaptchaOk = (reply?: CaptchaReply | null) => accepted.includes(reply?.repCode ?? reply?.code)

export function aesEncrypt(text: string, key: string): string {
  const bytes = new TextEncoder()
  const sealed = ecb(bytes.encode(key)).encrypt(bytes.encode(text))
  return btoa(String.fromCharCode(...sealed))
}

/** The piece's place, measured as the server measures it. */
const pointText = (x: number, imgWidth: number) =>
  JSON.stringify({ x: (x * IMG_BASELINE_WIDTH) / (imgWidth || 1), y: POINT_Y })

export const buildPointJson = (x: number, imgWidth: number, secretKey: string) =>
  aesEncrypt(pointText(x, imgWidth), secretKey)

/** What proves to the other servers that the captcha was passed. */
export const buildCaptchaVerification = (token: string, x: number, imgWidth: number, secretKey: string) =>
  aesEncrypt(`${token}---${pointText(x, imgWidth)}`, secretKey)

/** The picture's address. Bare base64 gets its type; what is an address already stays. */
export function toDataUri(value = ''): string {
  if (value.startsWith('/9j/')) return `data:image/jpeg;base64,${value}`
  if (!value || value.includes('.') || /^(data:|https?:|blob:|file:|wxfile:|_www|\/)/i.test(value))
    return value
  return `data:image/${value.startsWith('R0lGOD') ? 'gif' : 'png'};base64,${value}`
}
