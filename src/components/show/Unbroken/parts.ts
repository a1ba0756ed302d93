/** A number or a date, with the time or the unit that belongs to it. */
const value = /([¥￥+-]?\d[\d.,:/×%-]*(?: \d\d?:\d\d(?::\d\d)?| ?[a-z³²%℃/]{1,5}(?![a-z]))?)/gi

/** What stands between values, and the values themselves, in turn. */
export const partsOf = (text: string): string[] => text.split(value)
