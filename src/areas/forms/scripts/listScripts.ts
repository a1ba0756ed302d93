import { loadOnce } from '@/functions/once'
import type { OpenPage } from '@/platform/pages'
import type { ListConf } from '@/utils/api/formConf'
import type { Row } from '@/utils/api/forms'
import { watchScripts } from './halted'
import { onlineUtils } from './onlineUtils'

interface ScriptedList {
  page: OpenPage
  /** Loads it anew. */
  refresh: () => void
  /** Takes over what a script has made of the rows. */
  write: (rows: Row[]) => void
}

/** The scripts of a list. */
export function listScripts({ funcs }: ListConf, { page, refresh, write }: ScriptedList) {
  const watch = watchScripts(funcs?.afterOnload ?? '')
  const engine = loadOnce(async () => {
    const { openEvaluator } = await import('./evaluator')
    return openEvaluator({
      tools: { refresh, ...onlineUtils(page) },
      write: ({ data }) => Array.isArray(data) && write(data as Row[]),
      watch,
    })
  })

  return {
    halted: watch.halted,
    /** Whether a button works for a row. Without a text it always does; there may be no such button. */
    async allows(text: string | undefined, row: Row, rowIndex: number) {
      if (!text) return text === ''
      return (await engine()).run(text, { row, rowIndex }) === true
    },
    async run(text: string | undefined, argument: Row) {
      if (text) (await engine()).run(text, argument)
    },
    /** Shows a script all rows, which it may change. */
    async afterOnload(rows: () => readonly Row[]) {
      const text = funcs?.afterOnload
      if (!text || watch.halted.value) return
      const { tell, run } = await engine()
      tell({ data: rows() })
      run(text, { tableRef: {} })
    },
  }
}
