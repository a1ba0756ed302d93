import { key } from './key'
import { zh } from './zh'

/** The language's name, for the server too. */
export const language = 'zh'

/** Nothing uses this yet: the text in the language of the app; without a translation it is the text itself. */
export const $L = (text: string): string => zh[key[text] ?? -1] || text
