/*
 * Small jobs of many screens: `import * as publicFc from '@/utils/publicFc'`. `sortList` has a file of its own, for
 * it brings a dictionary along.
 */
export * from './documents'
export * from './lists'
export * from './numerals'
export * from './timing'
