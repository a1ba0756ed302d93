import { shallowReactive, shallowRef } from 'vue'
import { whileLoading } from '../feedback/notice'
import { readQuery, type Query } from './query'
import type { PageMeta, PageRoute, TitleButton } from './table'

/** What a page, or a component deep inside it, can hear. */
export interface PageEvents {
  show: []
  hide: []
  unload: []
  /** Someone wants to leave: a handler that answers true holds the page. */
  back: []
  pullDown: []
  reachBottom: []
  scroll: [top: number]
  titleButton: [button: TitleButton & { index: number }]
  resize: []
  /** What it shows may have changed since it was asked for. */
  refresh: []
}

/** The name of somebody who asked another page, and what the answer is about. */
export interface Asked {
  by: string
  about: readonly unknown[]
}

type Handler<K extends keyof PageEvents> = (...payload: PageEvents[K]) => unknown

/** One open page. The same route may be open more than once. */
export class OpenPage {
  /** The same when it comes back after a restart of the app. */
  readonly id: string
  readonly isBack: boolean
  readonly route: string
  readonly query: Query
  /** The page's settings; a change of title, colours or buttons shows at once. */
  readonly bar: PageMeta
  /** On top, with the app in the foreground. */
  visible = false
  /** Lies below the first page from the start: its code and its calls wait until it shows. */
  postponed = false
  /** It asks anew when it shows, and says so with this notice. */
  outdated?: string
  /** Operations that the pages above may call by name. */
  readonly offers = new Map<string, (...args: never[]) => unknown>()
  /** How many popups keep the page from scrolling. */
  readonly locks = shallowRef(0)
  /** The element that scrolls, once the page is on screen. */
  scroller: HTMLElement | null = null
  /** Takes the page's answer. The phone forgets it when it closes the app. */
  reply?: (answer: unknown) => void
  /** Answers that came after the phone had closed the app, by who asked for them. */
  readonly late = new Map<string, { answer: unknown; about: readonly unknown[] }>()
  /** Each tells whether something was filled in that is lost when the page closes. */
  readonly filled = new Set<() => boolean>()
  /** The names of those in the page who may ask another one. */
  readonly askers = new Set<() => string>()
  /** The first call counts: true when the page's code runs, false when it doesn't load or the page closes before. */
  settle: (shown: boolean) => void = () => {}
  readonly settled = new Promise<boolean>((resolve) => (this.settle = resolve))

  private handlers: { [K in keyof PageEvents]?: Handler<K>[] } = {}

  constructor(
    readonly row: PageRoute,
    readonly queryText: string,
    /** Who waits for the page's answer. It is kept with the open pages. */
    public asked?: Asked,
    id?: string,
  ) {
    this.id = id ?? Math.random().toString(36).slice(2)
    this.isBack = !!id
    this.route = row.path
    this.query = readQuery(queryText)
    this.bar = shallowReactive({ ...row.meta })
  }

  on<K extends keyof PageEvents>(event: K, handler: Handler<K>): () => void {
    const all = (this.handlers[event] ??= []) as Handler<K>[]
    all.push(handler)
    return () => void all.splice(all.indexOf(handler), 1)
  }

  /** Tells every listener and returns their answers. */
  tell<K extends keyof PageEvents>(event: K, ...payload: PageEvents[K]): unknown[] {
    return this.listeners(event).map((listener) => listener(...payload))
  }

  /** Something was filled in, or another page waits for what is done here. */
  isFilled = () => !!this.asked || [...this.filled].some((isFilled) => isFilled())

  /** Asks the innermost component first, until one holds the page. */
  holdsBack(): boolean {
    return this.listeners('back')
      .reverse()
      .some((listener) => listener() === true)
  }

  /** One that fails neither keeps the others from hearing nor the page from closing. */
  private listeners<K extends keyof PageEvents>(event: K): Handler<K>[] {
    const all = (this.handlers[event] ?? []) as Handler<K>[]
    return all.map((handler) => (...payload) => {
      try {
        return handler(...payload)
      } catch (failure) {
        console.error(`${this.route}: ${event} failed`, failure)
        return undefined
      }
    })
  }

  scrollsIn(element: HTMLElement | null) {
    this.scroller = element
  }

  setVisible(visible: boolean) {
    if (this.visible === visible) return
    this.visible = visible
    this.tell(visible ? 'show' : 'hide')
    if (visible && this.outdated !== undefined) this.refresh()
  }

  /**
   * What it shows may have changed: it asks anew at once, or as soon as it shows. Until the answers are there, a
   * `notice` tells those who look for the change.
   */
  refresh(notice = '') {
    this.outdated ||= notice
    if (!this.visible) return
    const text = this.outdated
    this.outdated = undefined
    const answers = this.tell('refresh')
    if (text && answers.length) void whileLoading(Promise.allSettled(answers), text)
  }
}
