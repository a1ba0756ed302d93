import { formatMsgBasic } from './addresses'
import { scaleToScale } from './values'

export const escapeHtml = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;')

/** Its words alone. Nothing in such a document runs or loads. */
export const wordsOf = (html: string): string =>
  new DOMParser().parseFromString(html, 'text/html').body.textContent

/** The value of an attribute in a tag's source. */
export const attributeOf = (tag: string, name: string): string | undefined => {
  const [, , double, single] = new RegExp(`\\s${name}\\s*=\\s*("([^"]*)"|'([^']*)')`, 'i').exec(tag) ?? []
  return double ?? single
}

/** No tag holds the beginning of another: a search that looked for it would take seconds in a text full of them. */
export const pictureTag = /<img\s[^<>]*>/gi

/** The first characters of a text, without a tag or a sign that would end with them. */
export const beginningOf = (html: string, length: number): string =>
  html.length > length ? html.slice(0, length).replace(/(<[^<>]*|[\uD800-\uDBFF])$/, '') : html

/** The size that a picture's tag states, in whole pixels. */
export function statedSize(tag: string): [width: number, height: number] | undefined {
  const [width, height] = ['width', 'height'].map((name) => Number.parseInt(attributeOf(tag, name) ?? ''))
  return width && height ? [width, height] : undefined
}

export const sizeStyle = ({ width, height }: { width: number; height: number }) =>
  `style="width:${width}px;height:${height}px"`

function sizePicture(tag: string): string {
  const size = statedSize(tag)
  if (!size) return `<div class="no-size-image-box">${tag}</div>`
  const box = tag.includes('emoticon') ? 150 : 220
  return tag
    .replace(/\s(width|height)\s*=/gi, ' original-$1=')
    .replace(/^<img/i, `<img ${sizeStyle(scaleToScale(...size, box, box))}`)
}

/** How long a web address is. What ends a sentence or a quotation behind it is none of it. */
export function addressLength(text: string): number {
  const entity = /&(quot|apos|lt|gt|#\d+);/
  const inside = /^[^\s<>"'`()[\]{}|\\\u2018-\u201F\u2026\u3000-\u303F\uFF00-\uFFEF]*/
  const [found = ''] = inside.exec(text) ?? []
  let end = entity.exec(found)?.index ?? found.length
  while (/[.,;:!?*]/.test(found[end - 1] ?? '') && !found.endsWith('&amp;', end)) end--
  return end
}

/** Makes the addresses in a text links, but not those in tags or in links. */
function linkAddresses(html: string): string {
  let inLink = false
  return html
    .split(/(<[^<>]*>)/)
    .map((part) => {
      if (/^<a\s/i.test(part)) inLink = true
      if (/^<\/a/i.test(part)) inLink = false
      if (inLink || part.startsWith('<')) return part
      return part.replace(/(["']?)(https?:\/\/[\w=?./&\-:+%;#@,!]+)/g, (whole, quote, found: string) => {
        const address = found.slice(0, addressLength(found))
        const link = `<a href="${address}" target="_blank" rel="noopener">${address}</a>`
        return quote ? whole : link + found.slice(address.length)
      })
    })
    .join('')
}

/** So many empty lines are no text, and each would cost those who open the conversation time. */
const shorten = (html: string) =>
  html
    .replace(/(<br\s*\/?>\s*){20,}/gi, '<br><br>')
    .replace(/(<p>(<br\s*\/?>)?<\/p>\s*){20,}/gi, '<p></p><p></p>')

/** The HTML of a text message as the chat shows it to the person with this id. */
export function formatTextMsg(html: string, userId: number | string): string {
  const text = shorten(formatMsgBasic(html.trim()))
    .replace(/(\n *){3,}/g, '\n\n')
    .replaceAll('&nbsp;', ' ')
    .replaceAll('<p></p>', '<p><br/></p>')
    .replaceAll(
      `<span class="mention user" data-id="${userId}">`,
      `<span class="mention me" data-id="${userId}">`,
    )
  return linkAddresses(text).replace(pictureTag, sizePicture)
}

export interface TextImageInfo {
  src: string
  /** -1 where the tag doesn't state it. */
  width: number
  height: number
}

/** The pictures of a message's HTML, in their order. */
export const getTextImagesInfo = (html: string): TextImageInfo[] =>
  (html.match(pictureTag) ?? []).flatMap((tag) => {
    const src = attributeOf(tag, 'src')
    const sideOf = (name: string) =>
      Number.parseInt(attributeOf(tag, `original-${name}`) ?? attributeOf(tag, name) ?? '-1')
    return src ? [{ src: formatMsgBasic(src), width: sideOf('width'), height: sideOf('height') }] : []
  })
