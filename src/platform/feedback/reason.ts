const said = (value: unknown) => (typeof value === 'string' && value ? value : undefined)

/**
 * The sentence for people in whatever a call was rejected with: a text, an Error, or a server's record.
 * A fault of the program itself is no sentence for people.
 */
export function reasonOf(failure: unknown, otherwise = '操作失败，请稍后再试'): string {
  if (failure instanceof TypeError || failure instanceof ReferenceError || failure instanceof RangeError) {
    console.error(failure)
    return otherwise
  }
  if (typeof failure !== 'object' || failure === null) return said(failure) ?? otherwise
  const { msg, message, errMsg } = failure as Record<string, unknown>
  return said(msg) ?? said(message) ?? said(errMsg) ?? otherwise
}
