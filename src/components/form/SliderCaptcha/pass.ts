/*
 * Fetches a first challenge, opens the captcha over the page and turns its outcome into one
 * promise. A failed fetch ends in a toast and `undefined`, so callers needn't catch it.
 */
import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { openOverlay } from '@/platform/overlay'
import { stillHere } from '@/utils/app'
import PassCaptcha from './PassCaptcha.vue'
import { getCaptcha, isCaptchaOk, type CaptchaChallenge } from './exchange'

async function newChallenge(): Promise<CaptchaChallenge> {
  const reply = await getCaptcha()
  // Throws a text, which `passCaptcha` turns into a toast; later calls come from the overlay
  // through `another`.
  if (!isCaptchaOk(reply) || !reply.repData) throw reply?.repMsg || '加载验证失败'
  return reply.repData
}

/** Lets the user pass the slider captcha, and gives the proof of it; none when they close it. */
export async function passCaptcha(): Promise<string | undefined> {
  const here = stillHere()
  let first: CaptchaChallenge
  try {
    first = await whileLoading(newChallenge(), '加载验证...', { mask: true })
  } catch (failure) {
    toast(reasonOf(failure, '加载验证失败'))
    return undefined
  }
  if (!here()) return undefined
  return new Promise((resolve) => {
    const { result } = openOverlay(PassCaptcha, { first, another: newChallenge, onPassed: resolve })
    // A promise keeps its first result. After a pass this changes nothing; without it, closing the
    // overlay would leave the caller waiting forever.
    void result.then(() => resolve(undefined))
  })
}
