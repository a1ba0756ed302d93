/** The app is written in this language: an empty translation leaves the text as it is. */
export const zh: readonly string[] = ['', '', '', '', '']
