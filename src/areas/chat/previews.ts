import { formatMsgBasic } from '@/functions/addresses'
import { attributeOf, beginningOf, escapeHtml, pictureTag, sizeStyle, statedSize } from '@/functions/html'
import { MarkdownPreview } from '@/functions/markdown/plain'
import { isJson, scaleToScale } from '@/functions/values'
import type { DialogMessageType, EventContent, FileContent, MessageContents } from '@/store/modules/plan'

const entities: [entity: string, character: string][] = [
  ['&nbsp;', ' '],
  ['&quot;', '"'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  // Last, or a text that shows an entity would be decoded twice.
  ['&amp;', '&'],
]

const classOf = (tag: string) => /^<img\s+class="([^"]*)"/i.exec(tag)?.[1]

/** One line of a message's HTML: as text, or with a picture class as markup that keeps the pictures, small. */
export function getMsgTextPreview(html: string, imageClass = ''): string {
  const pictures: string[] = []
  const keep = (tag: string) => {
    const src = attributeOf(tag, 'src')
    const size = statedSize(tag)
    if (!src) return ''
    const style = size ? ` ${sizeStyle(scaleToScale(...size, 40, 40))}` : ''
    // Held back by a sign that no text has, so that the removal of the tags leaves them alone.
    const source = src.replaceAll('"', '&quot;')
    return `\0${pictures.push(`<img class="${imageClass}" src="${source}"${style}>`) - 1}\0`
  }
  const text = html
    .replace(pictureTag, (tag) => {
      if (classOf(tag) === 'emoticon') return `[${attributeOf(tag, 'alt')?.trim() || '动画表情'}]`
      if (classOf(tag) !== 'browse') return ''
      return imageClass ? keep(tag) : '[图片]'
    })
    .replace(/<[^<>]+>/g, '')
  if (!imageClass) return entities.reduce((line, [entity, sign]) => line.replaceAll(entity, sign), text)
  return formatMsgBasic(
    text
      .replaceAll('&nbsp;', ' ')
      .replaceAll('<', '&lt;')
      .replace(/\0(\d+)\0/g, (_, at: string) => pictures[Number(at)] ?? ''),
  )
}

/** Nobody reads more of it in a preview, and a long text takes a phone seconds. */
const textOf = (value: unknown) => (typeof value === 'string' ? beginningOf(value, 1000) : '')
/** Names are no HTML, and become it in a preview with pictures. */
const plain = (text: unknown, imageClass: string) => (imageClass ? escapeHtml(textOf(text)) : textOf(text))
const lineOf = (html: unknown, imageClass: string) => getMsgTextPreview(textOf(html), imageClass)

/** Any other action than these means that the mark was set. */
const event =
  (set: string, others: Record<string, string>) =>
  ({ action, data }: EventContent, imageClass: string) =>
    action ? `[${others[action] ?? set}] ${plain(getMsgSimpleDesc(data), imageClass)}` : undefined

type Preview<Content> = (msg: Content, imageClass: string) => string | undefined

/** What stands for a message of each kind, if it says anything. */
const previews: { [K in DialogMessageType]: Preview<MessageContents[K]> } = {
  text: ({ type, text }, imageClass) =>
    lineOf(type === 'md' ? MarkdownPreview(textOf(text)).trim() : text, imageClass),
  emoticon: ({ text }, imageClass) => lineOf(text, imageClass),
  file(msg, imageClass) {
    if (msg.type === 'img') return imageClass ? thumbnail(msg, imageClass) : '[图片]'
    return msg.ext === 'mp4' ? '[视频]' : `[文件] ${plain(msg.name, imageClass)}`
  },
  record: () => '[语音]',
  meeting: ({ name }, imageClass) => `[会议] ${plain(name, imageClass)}`,
  'word-chain': ({ text }, imageClass) => `[接龙]${lineOf(text, imageClass)}`,
  vote: ({ text }, imageClass) => `[投票]${lineOf(text, imageClass)}`,
  loading: () => undefined,
  tag: event('标注', { remove: '取消标注' }),
  top: event('置顶', { remove: '取消置顶' }),
  todo: event('设待办', { remove: '取消待办', done: '完成' }),
  notice: ({ notice }, imageClass) => plain(notice, imageClass) || undefined,
}

function thumbnail({ thumb, width, height }: FileContent, imageClass: string): string {
  const size = scaleToScale(Number(width), Number(height), 40, 40)
  const style = size.width > 0 ? ` ${sizeStyle(size)}` : ''
  return `<img class="${imageClass}" src="${formatMsgBasic(escapeHtml(thumb ?? ''))}"${style}>`
}

/** What a preview reads of a message. */
interface Previewed {
  type?: string
  msg?: unknown
}

/** One line that stands for a message: text, or with a picture class markup that keeps the pictures, small. */
export function getMsgSimpleDesc(message: Previewed | null | undefined, imageClass = ''): string {
  if (!isJson(message)) return ''
  const preview = previews[message.type as DialogMessageType] as Preview<object> | undefined
  return preview?.(isJson(message.msg) ? message.msg : {}, imageClass) ?? '[未知的消息]'
}
