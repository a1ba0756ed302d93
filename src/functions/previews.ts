import { formatMsgBasic } from './addresses'
import { attributeOf, escapeHtml, pictureTag, sizeStyle, statedSize } from './html'
import { MarkdownPreview } from './markdown/plain'
import { isJson, scaleToScale } from './values'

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

const actions: Record<string, Record<string, string>> = {
  tag: { remove: '取消标注', '': '标注' },
  top: { remove: '取消置顶', '': '置顶' },
  todo: { remove: '取消待办', done: '完成', '': '设待办' },
}

const unknown = '[未知的消息]'

/** What a preview reads of a message. */
export interface Previewed {
  type?: string
  msg?: unknown
}

/** One line that stands for a message: text, or with a picture class markup that keeps the pictures, small. */
export function getMsgSimpleDesc(message: Previewed | undefined, imageClass = ''): string {
  if (!message) return ''
  const msg = isJson(message.msg) ? message.msg : {}
  const raw = (key: string) => (typeof msg[key] === 'string' ? msg[key] : '')
  const text = (key: string) => (imageClass ? escapeHtml(raw(key)) : raw(key))
  const lineOf = (html: string) => getMsgTextPreview(html, imageClass)

  switch (message.type) {
    case 'text':
      return lineOf(msg.type === 'md' ? MarkdownPreview(raw('text')).trim() : raw('text'))
    case 'vote':
      return `[投票]${lineOf(raw('text'))}`
    case 'word-chain':
      return `[接龙]${lineOf(raw('text'))}`
    case 'record':
      return '[语音]'
    case 'meeting':
      return `[会议] ${text('name')}`
    case 'file': {
      if (msg.type === 'img') return imageClass ? thumbnail(text('thumb'), msg, imageClass) : '[图片]'
      return msg.ext === 'mp4' ? '[视频]' : `[文件] ${text('name')}`
    }
    case 'tag':
    case 'top':
    case 'todo': {
      if (!msg.action) return unknown
      const labels = actions[message.type]
      const inner = getMsgSimpleDesc(isJson(msg.data) ? msg.data : undefined)
      return `[${labels?.[raw('action')] ?? labels?.['']}] ${imageClass ? escapeHtml(inner) : inner}`
    }
    case 'notice':
      return text('notice') || unknown
    default:
      return unknown
  }
}

function thumbnail(src: string, msg: Record<string, unknown>, imageClass: string): string {
  const size = scaleToScale(Number(msg.width), Number(msg.height), 40, 40)
  const style = size.width > 0 ? ` ${sizeStyle(size)}` : ''
  return `<img class="${imageClass}" src="${formatMsgBasic(src)}"${style}>`
}
