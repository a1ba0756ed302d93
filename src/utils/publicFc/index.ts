/*
 * Nothing uses this yet: small jobs of many screens under one name, `import * as publicFc from '@/utils/publicFc'`. What
 * the app does use of them lies in `functions`.
 */
export { debounce } from '@/functions/debounce'
export { sortList, type LetterGroup } from '@/functions/sortList'
export { generateUniqueId } from '@/functions/values'
export * from './documents'
export * from './lists'
export * from './numerals'
export * from './throttle'
