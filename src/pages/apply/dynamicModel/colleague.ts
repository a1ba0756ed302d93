import { listOf, withinOf, type Values } from '@/areas/forms/fields'
import type { FormStart, OpenForm } from '@/areas/forms/form'
import { changedSince } from '@/areas/forms/form/returning'
import { modal } from '@/platform/feedback'
import { getDataChange } from '@/utils/api/forms'

/** Tells what a colleague has changed in a record while somebody else was changing it, too. */
export async function tellOfColleague({ merged, fields, values }: OpenForm, named: FormStart['named']) {
  if (!merged?.theirs.length) return
  const { theirs, clashes, seen } = merged
  const labelOf = (name?: string) =>
    withinOf(fields).find(({ __vModel__ }) => __vModel__ === name)?.__config__.label ?? ''
  const updated = changedSince(theirs, seen, values)
  // People chose words, and the record keeps ids. Without them, a text that was typed is there all the same.
  const { modelId = '', id = '' } = named ?? {}
  const answer = clashes.length ? await getDataChange(modelId, String(id)).catch(() => undefined) : undefined
  const words = JSON.parse(answer?.data?.data || '{}') as Values

  const lines = [
    ...updated.map(({ __config__: { label } }) => `“${label}”已更新。`),
    ...clashes.map(({ name, column, row = 0, value }) => {
      if (row && !column) return `您删除的“${labelOf(name)}”第${row}行，同事刚刚改过。`
      const place = column ? `“${labelOf(name)}”第${row}行的“${labelOf(column)}”` : `“${labelOf(name)}”`
      const written = column ? (words[name] as Values[] | undefined)?.[row - 1]?.[column] : words[name]
      const texts = listOf(written ?? value).filter((one) => typeof one !== 'object')
      return `${place}现在是您写的${texts.length ? `，同事写的是：${texts.join('、')}` : ''}。`
    }),
  ]
  await modal({
    title: '同事刚刚也改了这条记录',
    content: `${lines.join('\n')}\n请核对后再提交。`,
    confirmText: '去核对',
    showCancel: false,
  })
}
