/* Small jobs of many screens: `import * as publicFc from '@/utils/publicFc'`. */
export * from './documents'
export * from './lists'
export * from './numerals'
export * from './sortList'
export * from './timing'
