/** A number, an amount with its unit, a day or a time. */
const value = /([¥￥+-]?\d[\d.,:/×%-]*(?: ?[a-z³²%℃/]{1,5}(?![a-z]))?)/gi

/** What stands between values, and the values themselves, in turn. */
export const partsOf = (text: string): string[] => text.split(value)
