/*
 * Supplies forms with the data behind their fields: dictionaries, rows of data interfaces, records
 * of related forms, and what a person may do with each model. For data interfaces, the id in the
 * path picks a function, which runs with the parameters from the body; the rows are then returned
 * whole, searched and paged, or picked by id. Related records go through the same search and
 * paging, but take their options from the query instead of the body.
 */
import type {
  getDataChange,
  getDataInterfaceDataInfoByIds,
  getDictionaryDataAll,
  getDictionaryDataSelector,
  getPopSelect,
  getRelationSelect,
  Row,
} from '@/utils/api/forms'
import type { getPermissionList } from '@/utils/api/models'
import { answers, numberOf, recordsOf, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { dataInterfaces, outcomes } from '../site/dataInterfaces.ts'
import { dictionaries, dictionaryOf } from '../site/dictionaries.ts'
import type { ModelRecord } from '../site/modelRecords.ts'
import { fieldsOf, models, namesIn } from '../site/models.ts'
import { shownRecords, textsOf } from '../site/modelTexts.ts'

/** The rows of a data interface for the parameters that were sent. */
function rowsOf({ me, params, body }: Ask): Row[] {
  // The entry is a function that yields rows, not the rows themselves. A missing person and an
  // unknown id end in the same refusal.
  const rows = (me && dataInterfaces[params.id ?? '']) || refuse('数据接口不存在')
  // Each parameter becomes a pair of field and value, and the pairs become one object. If a field
  // is sent twice, the later value wins.
  const ask = recordsOf(body.paramList).map(({ field, defaultValue }) => [textOf(field), defaultValue])
  return rows(Object.fromEntries(ask) as Record<string, unknown>)
}

function pageOf(rows: readonly Row[], ask: Record<string, unknown>) {
  const keyword = textOf(ask.keyword)
  const columns = textOf(ask.columnOptions).split(',')
  // One matching column is enough, and only the columns named in columnOptions are searched.
  const found = rows.filter((row) => columns.some((column) => textOf(row[column]).includes(keyword)))
  const [page, size] = [numberOf(ask.currentPage, 1), numberOf(ask.pageSize, 20)]
  // Pages count from 1: page 2 of size 20 takes the rows at index 20 to 39. The total counts the
  // matches before the cut.
  return { list: found.slice((page - 1) * size, page * size), pagination: { total: found.length } }
}

export default answers({
  'GET /erp-api/system/DictionaryData/All': ({ me }): ReplyTo<typeof getDictionaryDataAll> => ({
    list: me && dictionaries,
  }),
  'GET /erp-api/system/DictionaryData/:id/Data/Selector': ({
    me,
    params,
  }): ReplyTo<typeof getDictionaryDataSelector> => ({
    list: me && (dictionaryOf(params.id)?.dictionaryList ?? []),
  }),
  'POST /erp-api/system/DataInterface/:id/Actions/Preview': (ask) =>
    whole({ code: 200, data: rowsOf(ask), msg: outcomes[ask.params.id ?? ''] ?? '' }),
  'POST /erp-api/system/DataInterface/:id/Actions/List': (ask): ReplyTo<typeof getPopSelect> =>
    pageOf(rowsOf(ask), ask.body),
  'POST /erp-api/system/DataInterface/:id/Actions/InfoByIds': (
    ask,
  ): ReplyTo<typeof getDataInterfaceDataInfoByIds> => {
    // The ids are compared with the column that propsValue names. The rows are fetched with an
    // empty body, so a paramList sent along has no influence on them.
    const ids = Array.isArray(ask.body.ids) ? ask.body.ids.map(textOf) : []
    // A row keeps its name when the form has meanwhile moved on to another kind.
    return rowsOf({ ...ask, body: {} }).filter((row) =>
      ids.includes(textOf(row[textOf(ask.body.propsValue)])),
    )
  },
  'GET /erp-api/visualdev/Base/:id/FieldDataSelect': ({
    me,
    params,
    query,
  }): ReplyTo<typeof getRelationSelect> => {
    const model = (me && models.find(({ id }) => id === params.id)) || refuse('关联的表单不存在')
    // Whoever copies a value into a table needs it as it is stored.
    const stored = ({ id, values }: ModelRecord) =>
      Object.entries({ ...values, id }).map(([name, value]) => [`${name}_qvId`, value])
    // Each row holds the shown text under the field's name and the stored value beside it: price
    // comes with price_qvId. The index ties the two together, so shownRecords must return one row
    // per record in the same order.
    const rows = shownRecords(model, model.records).map((row, at): Row => ({
      ...row,
      ...Object.fromEntries(stored(model.records[at]!)),
    }))
    return pageOf(rows, query)
  },
  'GET /erp-api/visualdev/OnlineDev/:model/:id/DataChange': ({
    me,
    params,
  }): ReplyTo<typeof getDataChange> => {
    const model = me && models.find(({ id }) => id === params.model)
    const record = model?.records.find(({ id }) => id === params.id) ?? refuse('数据不存在或已被删除')
    // The model is certain to exist here, because a record can only have come from one; otherwise
    // the refusal above has already thrown. The data goes out as JSON text, not as an object.
    return { id: record.id, data: JSON.stringify(textsOf(fieldsOf(model!.form.fields), record.values)) }
  },
  'GET /app-api/model/permissionList': ({ me }): ReplyTo<typeof getPermissionList> =>
    models.flatMap(({ id, form, permitted }) =>
      permitted ? { modelId: `menu-${id}`, ...permitted(me, namesIn(form.fields)) } : [],
    ),
})
