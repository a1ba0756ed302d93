import { loadOnce } from '@/functions/once'
import type { Row } from '@/utils/api/forms'
import { onlineUtils } from './onlineUtils'

/** The scripts of a list. `refresh` loads it anew, `write` takes over what a script has made of the rows. */
export function listScripts({ refresh, write }: { refresh: () => void; write: (rows: Row[]) => void }) {
  const engine = loadOnce(async () => {
    const { openEvaluator } = await import('./evaluator')
    return openEvaluator({
      tools: { refresh, ...onlineUtils },
      write: ({ data }) => Array.isArray(data) && write(data as Row[]),
    })
  })

  return {
    /** Whether a button works for a row. Without a text it always does; there may be no such button. */
    async allows(text: string | undefined, row: Row, rowIndex: number) {
      if (!text) return text === ''
      return (await engine()).run(text, { row, rowIndex }) === true
    },
    async run(text: string | undefined, argument: Row) {
      if (text) (await engine()).run(text, argument)
    },
    /** Shows a script all rows, which it may change. */
    async afterOnload(text: string | undefined, rows: () => readonly Row[]) {
      if (!text) return
      const { tell, run } = await engine()
      tell({ data: rows() })
      run(text, { tableRef: {} })
    },
  }
}
