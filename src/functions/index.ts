/*
 * Nothing uses this yet: the helpers that messages, plans and tasks share under one name, `import * as $A from
 * '@/functions'`. Take each from its own file. Previews of messages know their kinds, so they lie in `areas/chat`.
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
