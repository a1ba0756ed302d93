/** A button at the right end of the title bar. A tap hands the whole record to the page. */
export interface TitleButton {
  text: string
  /** Address of a one-colour picture, drawn in the button's colour in place of the text. */
  icon?: string
  /** What a screen reader says for a button that shows a picture. */
  label?: string
  fontSize?: string
  color?: string
  fontWeight?: 'bold'
  /** A page that the button leads to; the page decides whether to use it. */
  path?: string
}

/** What the page container applies to a page before the page's own code runs. */
export interface PageMeta {
  titleText?: string
  /** "custom": the page draws its own header below the status bar. */
  style?: 'custom'
  backgroundColor?: string
  titleColor?: string
  backButton?: { background: string }
  buttons?: readonly TitleButton[]
  isEntry?: boolean
  isTabBar?: boolean
  /** Only the app opens it. What it shows or decides about stands in its query, where a link could say anything. */
  isInner?: boolean
  enablePullDownRefresh?: boolean
  /** How near the end of its content, in pixels, the page reports that the bottom was reached. */
  onReachBottomDistance?: number
  /** "adjustResize": the soft keyboard shrinks the page instead of moving it up. */
  softinputMode?: 'adjustResize'
  scrollIndicator?: 'none'

  /* What a phone package may want to know. Nothing here reads it. */

  /** Its place among the tabs. The order that people see stands in `store/modules/plan/shell.ts`. */
  tabBarIndex?: number
  /** Going back here leaves the app. */
  isQuit?: boolean
  /** Drawn over the live camera or a native player. */
  isNative?: boolean
}

export interface PageRoute {
  /** From the app root, without a leading slash: `pages/news/index`. Compared letter for letter. */
  path: string
  meta: PageMeta
}

/** Where a target leads: `/pages/a/b?x=1`, or relative to the page it is named on (`./c`, `../d/e`, `f`). */
export function resolvePath(target: string, from = ''): string {
  if (target.startsWith('/')) return target.slice(1)
  const steps = from.split('/').slice(0, -1)
  for (const step of target.split('/')) {
    if (step === '..') steps.pop()
    else if (step !== '.') steps.push(step)
  }
  return steps.join('/')
}
