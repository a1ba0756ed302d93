import { createRenderer, nodeOps, patchProp } from 'vue'

/*
 * A sign that stands on the letter before it, or nowhere. No language has thirty of them in a row, and a browser may take
 * hours for a letter with thousands. Tags between them are no end of the letter.
 */
const sign = String.raw`[\p{M}\p{Emoji_Modifier}\p{DI}\u0E33\u0EB3\uFF9E\uFF9F]`
const signs = new RegExp(sign, 'gu')
const tags = '(?:<(?:"[^"]*"|[^"<>])*>)*'
const piled = new RegExp(`((?:${sign}${tags}){30})((?:${sign}${tags})+)`, 'gu')

export const drawn = (text: string) =>
  text.length > 30
    ? text.replace(piled, (_pile, below: string, above: string) => below + above.replace(signs, ''))
    : text

/** Makes the app. What is stored, or goes back with a form, stays as it was written. */
export const { createApp } = createRenderer<Node, Element>({
  ...nodeOps,
  createText: (text) => nodeOps.createText(drawn(text)),
  setText: (node, text) => nodeOps.setText(node, drawn(text)),
  setElementText: (element, text) => nodeOps.setElementText(element, drawn(text)),
  patchProp(element, name, before, value: unknown, ...rest) {
    const isShown = typeof value === 'string' && name !== 'value'
    patchProp(element, name, before, isShown ? drawn(value) : value, ...rest)
  },
})
