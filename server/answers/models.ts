/*
 * Answers the requests of the form-based pages: their configuration, and listing, reading, saving
 * and deleting records. The model comes from the address, its records are kept in a shared list,
 * and values travel as JSON text that readValues turns into an object. Saving fills in the
 * system's values, stores the record and files it for approval; listing filters, sorts and cuts
 * the page in that order.
 */
import type { PreviewExamineFlow } from '@/utils/api/approvals'
import type { ModelConfig } from '@/utils/api/models'
import { answers, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { configOf, fieldsOf, models, storedAs } from '../site/models.ts'
import { newRecord, type ModelRecord } from '../site/modelRecords.ts'
import { shownRecords } from '../site/modelTexts.ts'
import { choiceOf, flowOf, previewOf } from '../site/approvals.ts'
import { fileRecord, forgetRecord } from '../site/recordApprovals.ts'
import { systemValues } from '../site/systemValues.ts'

/**
 * Without a signed-in person no model is found either, so one refusal covers both.
 */
const modelOf = ({ me, params }: Ask) =>
  (me && models.find(({ id }) => id === params.model)) || refuse('暂无此页面')
const recordOf = (ask: Ask) =>
  modelOf(ask).records.find(({ id }) => id === ask.params.id) ?? refuse('数据不存在或已被删除')

/**
 * Accepts only a JSON object: lists, numbers, null and broken text are refused, and an empty text
 * counts as no values. It serves both the data of a form and the filters of a list.
 */
function readValues(text: unknown): ModelRecord['values'] {
  try {
    const values: unknown = JSON.parse(textOf(text) || '{}')
    if (typeof values === 'object' && values && !Array.isArray(values)) return { ...values }
  } catch {
    // Refused below.
  }
  return refuse('表单数据有误')
}

/** What somebody has filled in, with what the system adds. */
function filledIn(ask: Ask, before?: ModelRecord['values']) {
  // The system's values are spread last and so win over anything the form sends under the same
  // name. Earlier values are handed on when an existing record is saved.
  const fields = fieldsOf(modelOf(ask).form.fields)
  return storedAs(fields, { ...readValues(ask.body.data), ...systemValues(fields, ask.me, before) })
}

const done = (msg: string) => whole({ code: 200, msg, data: null })

/**
 * Zero and false count as filled in, unlike with a plain truth test.
 */
const isEmpty = (value: unknown) => value === '' || value === null || value === undefined

/** Numbers by their size, all else as texts. */
function compare(one: unknown, other: unknown): number {
  // As numbers 9 comes before 10, as texts after it. If either side isn't a number, the difference
  // is NaN and the texts decide.
  const difference = Number(one) - Number(other)
  return Number.isNaN(difference) ? textOf(one).localeCompare(textOf(other)) : difference
}

function holds(value: unknown, wanted: unknown): boolean {
  if (isEmpty(wanted)) return true
  // Two days are a span of time, and two numbers the least and the most; either may be missing.
  if (Array.isArray(wanted)) {
    // Both ends are inclusive. For ["", "20"] the least is empty, so 8 and 12 pass and 46.5
    // doesn't. A list with one entry uses it for both ends.
    const [least, most] = [wanted[0], wanted.at(-1)]
    return (isEmpty(least) || compare(value, least) >= 0) && (isEmpty(most) || compare(value, most) <= 0)
  }
  // Part of the text is enough: "33" finds "331".
  return textOf(value).includes(textOf(wanted))
}

/** In the order of "day,-count": by day, and the highest count first. */
function sorted(records: readonly ModelRecord[], order: string) {
  const names = order.split(',').filter(Boolean)
  // Sorts a copy, so the stored order of the records stays as it is.
  return [...records].sort((one, other) => {
    for (const name of names) {
      // The key differs from the name only if a minus was cut off, which is how the direction is
      // recognised below. The next name counts only if this one shows no difference.
      const key = name.replace(/^-/, '')
      const difference = compare(one.values[key], other.values[key])
      if (difference) return name === key ? difference : -difference
    }
    return 0
  })
}

const file = (ask: Ask, record: ModelRecord) =>
  fileRecord(modelOf(ask), record, ask.me, choiceOf(ask.body.examineFlowData))

function list(ask: Ask) {
  const { keyword, queryJson, sidx, currentPage, pageSize } = ask.body
  const wanted = Object.entries(readValues(queryJson))
  const model = modelOf(ask)
  // All filters have to hold, but the keyword needs to appear in just one of the values.
  const found = model.records.filter(
    ({ values }) =>
      wanted.every(([name, value]) => holds(values[name], value)) &&
      (!keyword || Object.values(values).some((value) => holds(value, keyword))),
  )
  const rows = sorted(found, textOf(sidx))
  // A missing page or a zero becomes 1, and a missing size 20. Page 2 then covers the rows from 20
  // up to, but not including, 40.
  const [page, size] = [Number(currentPage) || 1, Number(pageSize) || 20]
  return {
    list: shownRecords(model, rows.slice((page - 1) * size, page * size)),
    pagination: { currentPage: page, pageSize: size, total: rows.length },
  }
}

export default answers({
  'GET /erp-api/visualdev/OnlineDev/:model/Config': (ask): ModelConfig => configOf(modelOf(ask)),
  'POST /erp-api/visualdev/OnlineDev/:model/List': list,
  'GET /erp-api/visualdev/OnlineDev/:model/:id': (ask) => {
    const { id, values } = recordOf(ask)
    return { id, data: JSON.stringify(values) }
  },
  'POST /erp-api/v3/visualdev/OnlineDev/:model': (ask) => {
    // Values are read and checked before the record exists, and it joins the list only after it
    // has been filed, at the front.
    const record = newRecord(filledIn(ask), ask.me.id)
    file(ask, record)
    modelOf(ask).records.unshift(record)
    return done('新建成功')
  },
  'PUT /erp-api/v3/visualdev/OnlineDev/:model/:id': (ask) => {
    const record = recordOf(ask)
    // The right side is worked out first, so the system's values can still look at the old ones.
    record.values = filledIn(ask, record.values)
    file(ask, record)
    return done('更新成功')
  },
  'POST /erp-api/examines/previewExamineFlow': ({ me, body }): ReplyTo<typeof PreviewExamineFlow> =>
    models.find(({ id }) => id === body.formId)?.isApproved
      ? { status: 1, examineFlowList: previewOf(flowOf('record', me)) }
      : null,
  'POST /erp-api/visualdev/OnlineDev/batchDelete/:model': (ask) => {
    const model = modelOf(ask)
    // The ids sent here are compared with f_flow_task_id, not with the id by which a single record
    // is read.
    const ids = Array.isArray(ask.body.ids) ? ask.body.ids.map(String) : []
    // The approvals are forgotten first, while the records can still be found in the list.
    model.records.filter((record) => ids.includes(record.f_flow_task_id)).forEach(forgetRecord)
    model.records = model.records.filter((record) => !ids.includes(record.f_flow_task_id))
    return done('删除成功')
  },
})
