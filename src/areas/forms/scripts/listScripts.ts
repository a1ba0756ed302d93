import { loadOnce } from '@/functions/once'
import type { OpenPage } from '@/platform/pages'
import { known, thingOf } from '@/platform/resting'
import type { ListConf } from '@/utils/api/formConf'
import type { Row } from '@/utils/api/forms'
import { onlineUtils } from './onlineUtils'

interface ScriptedList {
  page: OpenPage
  /** Loads it anew. */
  refresh: () => void
  /** Takes over what a script has made of the rows. */
  write: (rows: Row[]) => void
  /** The same for the row whose button was pressed. */
  writeRow: (index: number, row: Row) => void
}

/** The scripts of a list. */
export function listScripts({ funcs }: ListConf, { page, refresh, write, writeRow }: ScriptedList) {
  const { rests, wake, begin } = thingOf(funcs?.afterOnload ?? '')
  /** Scripts are shown all rows or one, and whatever comes of it belongs there, also when it comes late. */
  let take = (_data: unknown) => {}
  const engine = loadOnce(async () => {
    const { openEvaluator } = await import('./evaluator')
    return openEvaluator({
      tools: { refresh, ...onlineUtils(page) },
      write: ({ data }) => data && take(data),
      // Buttons run theirs only when they are pressed.
      begin: funcs?.afterOnload ? begin : undefined,
    })
  })

  return {
    halted: rests,
    wake,
    /** Whether a button works for a row. Without a text it always does; there may be no such button. */
    async allows(text: string | undefined, row: Row, rowIndex: number) {
      if (!text) return text === ''
      return (await engine()).run(text, { row, rowIndex }) === true
    },
    async run(text: string | undefined, row: Row, index: number) {
      if (!text) return
      const { tell, run } = await engine()
      take = (data) => writeRow(index, data as Row)
      tell({ data: row })
      void run(text, { index })
    },
    /** Shows a script all rows, which it may change. */
    async afterOnload(rows: () => readonly Row[]) {
      const text = funcs?.afterOnload
      await known
      if (!text || rests.value) return
      const { tell, run } = await engine()
      take = (data) => write(data as Row[])
      tell({ data: rows() })
      void run(text, { tableRef: {} })
    },
  }
}
