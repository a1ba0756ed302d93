import { fullName, listOf, withinOf, type Values } from '@/areas/forms/fields'
import type { FormStart, OpenForm } from '@/areas/forms/form'
import { changedMeanwhile } from '@/areas/forms/form/returning'
import { wordsOf } from '@/functions/html'
import { modal } from '@/platform/feedback'
import type { FormField } from '@/utils/api/formConf'
import { getDataChange } from '@/utils/api/forms'

/** What somebody may read of a record, or of a row of its tables. */
const legible = (fields: readonly FormField[], record: Values): Values =>
  Object.fromEntries(
    fields
      .filter(({ __config__ }) => !__config__.barred)
      .map(({ __vModel__: name = '', __config__: { children } }) => {
        const value = record[name]
        return [name, children ? (listOf(value) as Values[]).map((row) => legible(children, row)) : value]
      }),
  )

/** Tells what a colleague has changed in a record while somebody else was changing it, too. */
export async function tellOfColleague({ merged, fields, values }: OpenForm, named: FormStart['named']) {
  if (!merged?.theirs.length) return
  const { theirs, clashes, returned, onScreen, mine } = merged
  // What a permission hides isn't told here either.
  const readable = withinOf(fields).filter(({ __config__ }) => !__config__.barred)
  const labels = new Map(readable.map((field) => [fullName(field), field.__config__.label ?? '']))
  const updated = changedMeanwhile(theirs, legible(theirs, onScreen), legible(theirs, values))
  // People chose words, and the record keeps ids. Without them, a text that was typed is there all the same.
  const { modelId = '', id = '' } = named ?? {}
  const answer = clashes.length ? await getDataChange(modelId, String(id)).catch(() => undefined) : undefined
  const words = JSON.parse(answer?.data?.data || '{}') as Values

  /** The row as people see it in their form. */
  const rowOf = (name: string, both: unknown) =>
    `“${labels.get(name)}”第${listOf(mine[name]).indexOf(both) + 1}行`

  const lines = [
    ...updated.map(({ __config__: { label } }) => `“${label}”已更新。`),
    ...clashes.flatMap(({ name, column, row = 0, both, value }) => {
      const [label, own] = [labels.get(name), labels.get(column ? `${name}-${column}` : name)]
      if (label === undefined || own === undefined) return []
      if (row && !column) return `您删除的“${label}”第${row}行，同事刚刚改过。`
      const place = column ? `${rowOf(name, both)}的“${own}”` : `“${label}”`
      const written = column ? (words[name] as Values[] | undefined)?.[row - 1]?.[column] : words[name]
      const isHtml = theirs.some((field) => field.__vModel__ === name && field.__config__.qvKey === 'editor')
      const texts = listOf(written ?? value)
        .filter((one) => typeof one !== 'object')
        .map((one) => (isHtml ? wordsOf(String(one)) : one))
        .filter((one) => one !== '')
      return `${place}现在是您写的${texts.length ? `，同事写的是：${texts.join('、')}` : ''}。`
    }),
    ...returned
      .filter(({ name }) => labels.has(name))
      .map(({ name, both, isGone }) =>
        isGone
          ? `同事删除的${rowOf(name, both)}，您刚刚改过，所以还在。`
          : `${rowOf(name, both)}您和同事都改过。`,
      ),
    '请核对后再提交。',
  ]
  await modal({
    title: '同事刚刚也改了这条记录',
    content: lines.join('\n'),
    confirmText: '去核对',
    showCancel: false,
  })
}
