import type Squire from 'squire-rte'
import { choosePictures } from '@/platform/device'
import { dataAddress, readFile } from '@/platform/files'

/** A button above the text. `isOn`: the text at the cursor is like that already. */
export interface Tool {
  label: string
  run: (editor: Squire) => unknown
  isOn?: (editor: Squire) => boolean
}

type Style = 'textAlign' | 'lineHeight' | 'letterSpacing' | 'marginTop' | 'marginBottom'
type TextStyle = 'fontFamily' | 'fontSize' | 'color' | 'backgroundColor'

/** Whether something around the cursor is such an element. */
function isIn(editor: Squire, test: (element: HTMLElement) => boolean): boolean {
  let node: Node | null = editor.getSelection().startContainer
  for (; node && node !== editor.getRoot(); node = node.parentNode)
    if (node instanceof HTMLElement && test(node)) return true
  return false
}

/** Browsers write a colour in their own way. */
function hasStyle(editor: Squire, name: Style | TextStyle, value: string) {
  const sample = document.createElement('i')
  sample.style[name] = value
  return isIn(editor, ({ style }) => style[name] === sample.style[name])
}

type Mark = 'Bold' | 'Italic' | 'Underline' | 'Strikethrough' | 'Subscript' | 'Superscript'

const inline = (label: string, tag: string, mark: Mark): Tool => {
  const isOn = (editor: Squire) => editor.hasFormat(tag)
  return {
    label,
    isOn,
    run: (editor) =>
      editor[isOn(editor) ? (`remove${mark}` as const) : (mark.toLowerCase() as Lowercase<Mark>)](),
  }
}

const text = (
  label: string,
  name: TextStyle,
  value: string,
  set: (editor: Squire, value: string | null) => unknown,
): Tool => {
  const isOn = (editor: Squire) => hasStyle(editor, name, value)
  return { label, isOn, run: (editor) => set(editor, isOn(editor) ? null : value) }
}

const block = (label: string, name: Style, value: string): Tool => {
  const isOn = (editor: Squire) => hasStyle(editor, name, value)
  return {
    label,
    isOn,
    run(editor) {
      const next = isOn(editor) ? '' : value
      editor.forEachBlock((element) => void (element.style[name] = next), true)
    },
  }
}

const align = (label: string, value: string): Tool => ({
  label,
  isOn: (editor) => hasStyle(editor, 'textAlign', value),
  run: (editor) => editor.setTextAlignment(value),
})

const list = (label: string, tag: 'OL' | 'UL'): Tool => {
  const isOn = (editor: Squire) =>
    isIn(editor, (element) => element.tagName === tag && !element.style.listStyleType)
  return {
    label,
    isOn,
    run(editor) {
      if (isOn(editor)) editor.removeList()
      else if (tag === 'OL') editor.makeOrderedList()
      else editor.makeUnorderedList()
    },
  }
}

const isLeftward = (editor: Squire) => isIn(editor, ({ dir }) => dir === 'rtl')
const isHeading = (editor: Squire) => isIn(editor, ({ tagName }) => tagName === 'H1')

/** Makes the lines a heading, or plain lines again. Lists and tables stay. */
function turnHeading(editor: Squire) {
  const tag = isHeading(editor) ? 'div' : 'h1'
  editor.modifyBlocks((lines) => {
    const next = document.createDocumentFragment()
    for (const line of [...lines.childNodes]) {
      if (line instanceof HTMLElement && /^(DIV|P|H\d)$/.test(line.tagName)) {
        const made = document.createElement(tag)
        made.append(...line.childNodes)
        next.append(made)
      } else next.append(line)
    }
    return next
  })
}

function indent(editor: Squire, by: 1 | -1) {
  if (isIn(editor, ({ tagName }) => tagName === 'LI'))
    return by > 0 ? editor.increaseListLevel() : editor.decreaseListLevel()
  editor.forEachBlock(({ style }) => {
    const next = (Number.parseFloat(style.paddingLeft) || 0) + 2 * by
    style.paddingLeft = next > 0 ? `${next}em` : ''
  }, true)
}

function makeCheckList(editor: Squire) {
  editor.makeUnorderedList()
  isIn(editor, (element) => {
    if (element.tagName === 'UL') element.style.listStyleType = '"☐ "'
    return element.tagName === 'UL'
  })
}

async function insertPicture(editor: Squire) {
  const [chosen] = await choosePictures()
  const file = chosen && (await readFile(chosen.path))
  if (file) editor.insertImage(await dataAddress(file), { alt: '图像' })
}

export const tools = {
  bold: inline('粗体', 'B', 'Bold'),
  italic: inline('斜体', 'I', 'Italic'),
  underline: inline('下划线', 'U', 'Underline'),
  strike: inline('删除线', 'S', 'Strikethrough'),
  left: align('左对齐', 'left'),
  center: align('居中', 'center'),
  right: align('右对齐', 'right'),
  justify: align('两端对齐', 'justify'),
  lineHeight: block('行高', 'lineHeight', '2'),
  letterSpacing: block('字间距', 'letterSpacing', '2em'),
  before: block('段前距', 'marginTop', '20px'),
  after: block('段后距', 'marginBottom', '20px'),
  plain: { label: '清除格式', run: (editor) => editor.removeAllFormatting() },
  // The editor puts a common font behind it, for phones that lack this one.
  font: text('字体', 'fontFamily', 'Pacifico, sans-serif', (editor, value) =>
    editor.setFontFace(value && 'Pacifico'),
  ),
  size: text('字号', 'fontSize', '24px', (editor, value) => editor.setFontSize(value)),
  color: text('文字颜色', 'color', '#0000ff', (editor, value) => editor.setTextColor(value)),
  background: text('背景颜色', 'backgroundColor', '#00ff00', (editor, value) =>
    editor.setHighlightColor(value),
  ),
  date: {
    label: '日期',
    run(editor) {
      const today = new Date()
      const parts = [today.getFullYear(), today.getMonth() + 1, today.getDate()]
      editor.insertPlainText(parts.join('/'), false)
    },
  },
  check: { label: '待办列表', run: makeCheckList },
  ordered: list('有序列表', 'OL'),
  bullet: list('无序列表', 'UL'),
  undo: { label: '撤销', run: (editor) => editor.undo() },
  redo: { label: '重做', run: (editor) => editor.redo() },
  outdent: { label: '减少缩进', run: (editor) => indent(editor, -1) },
  indent: { label: '增加缩进', run: (editor) => indent(editor, 1) },
  divider: { label: '分割线', run: (editor) => editor.insertHTML('<hr>') },
  picture: { label: '图片', run: insertPicture },
  heading: { label: '标题', isOn: isHeading, run: turnHeading },
  sub: inline('下标', 'SUB', 'Subscript'),
  super: inline('上标', 'SUP', 'Superscript'),
  clear: { label: '清空', run: (editor) => editor.saveUndoState().setHTML('') },
  rtl: {
    label: '从右到左',
    isOn: isLeftward,
    run: (editor) => editor.setTextDirection(isLeftward(editor) ? null : 'rtl'),
  },
} satisfies Record<string, Tool>

export type ToolName = keyof typeof tools
