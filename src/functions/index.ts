/*
 * The helpers that messages, plans and tasks share. `import * as $A from '@/functions'` has them under one name; what
 * a page doesn't call is not loaded with it. Previews of messages know their kinds, so they lie in `areas/chat`.
 */
export * from './addresses'
export * from './dates'
export * from './dialogs'
export * from './html'
export * from './log'
export * from './longpress'
export * from './markdown'
export * from './modals'
export * from './once'
export * from './times'
export * from './values'
