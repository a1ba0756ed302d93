import type { MaskConfig } from '@/utils/api/formConf'

/** Keeps so many characters at both ends and hides those between; a text that isn't longer stays as it is. */
function hide(text: string, head: number, tail: number, filler: string, length?: number) {
  const hidden = text.length - head - tail
  if (hidden <= 0) return text
  return text.slice(0, head) + filler.repeat(length ?? hidden) + text.slice(text.length - tail)
}

/** Where the kept head ends, or where the kept tail begins: at a mark (3), or with it on the kept side (4). */
function cutAt(text: string, mark: string | undefined, after: boolean) {
  const at = mark ? text.indexOf(mark) : -1
  return at < 0 ? undefined : at + (after ? mark!.length : 0)
}

function custom(text: string, filler: string, config: MaskConfig) {
  const { prefixType, suffixType, ignoreChar, useUnrealMask, unrealMaskLength } = config
  let head = 0
  if (prefixType === 2) head = config.prefixLimit ?? 0
  else if (prefixType === 3 || prefixType === 4)
    head = cutAt(text, config.prefixSpecifyChar, prefixType === 4) ?? 0
  let tail = 0
  if (suffixType === 2) tail = config.suffixLimit ?? 0
  else if (suffixType === 3 || suffixType === 4)
    tail = text.length - (cutAt(text, config.suffixSpecifyChar, suffixType === 3) ?? text.length)

  if (head + tail >= text.length) return text
  const length = useUnrealMask ? unrealMaskLength || 1 : undefined
  if (!ignoreChar) return hide(text, head, tail, filler, length)
  const kept = ignoreChar.split(',').filter(Boolean)
  const marks = kept.map((mark) => mark.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')).join('|')
  const middle = text
    .slice(head, text.length - tail)
    .split(marks ? new RegExp(`(${marks})`) : /$^/)
    .map((piece) => (kept.includes(piece) ? piece : hide(piece, 0, 0, filler, length)))
  return text.slice(0, head) + middle.join('') + text.slice(text.length - tail)
}

/** Hides parts of a text: all of it, or the middle of a name, a phone number, a card and so on. */
export function mask(text: string, config: MaskConfig = {}): string {
  const { maskType = 1, filler = '*' } = config
  const at = text.indexOf('@')
  switch (maskType) {
    case 0:
      return custom(text, filler, config)
    case 1:
      return filler.repeat(text.length)
    case 2:
      return hide(text, 1, text.length > 2 ? 1 : 0, filler)
    case 3:
      return hide(text, 3, 4, filler)
    case 4:
      return at >= 0 && at < 3 ? text : hide(text, 3, at < 0 ? 0 : text.length - at, filler)
    case 5:
      return hide(text, 6, 3, filler, 4)
    case 6:
      return text && text.split('.')[0] + `.${filler.repeat(3)}`.repeat(3)
    case 7:
      return hide(text, 1, 2, filler)
    case 8:
      return hide(text, 6, 4, filler)
    default:
      return text
  }
}
