import { modalError } from './modals'

let openLog = false

/** Tells a developer what happens, while the log is switched on. Name things; never log what people write. */
export function log(...what: unknown[]) {
  if (openLog) console.warn(...what)
}

/** The search box's hidden switch of the log: "log.o" and "log.c". Answers whether the text was one of them. */
export function loadVConsole(text: string): boolean {
  if (text !== 'log.o' && text !== 'log.c') return false
  openLog = text === 'log.o'
  if (openLog) void modalError('手机上没有日志窗口，请在调试工具的控制台查看')
  return true
}
