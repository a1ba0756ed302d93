import { shallowRef, watch } from 'vue'
import type { Values } from '@/areas/forms/fields'
import { defaultSort, queryOf, searchFieldsOf, searchStart } from '@/areas/forms/list'
import { listScripts } from '@/areas/forms/scripts/listScripts'
import { partsOf } from '@/components/Qv/options'
import { usePagedList } from '@/composables/pagedList'
import { usePage } from '@/platform/pages'
import { isPreview, refresh } from '@/services/records'
import { useBaseStore } from '@/store/modules/base'
import type { ListConf } from '@/utils/api/formConf'
import type { Row } from '@/utils/api/forms'
import { getModelList, type ModelConfig } from '@/utils/api/models'

/** A record in a list. `index` is its place in the page that brought it. */
export type ListedRecord = Row & {
  id?: string
  flowState?: number
  flowId?: string
  f_flow_task_id?: string
  index: number
}

/** A list of one kind of record: what its tab says, and the value that its records have in the tabs' field. */
interface Tab {
  text: string
  value: unknown
}

/** The tabs above a list: the options of one of its fields. */
async function tabsOf({ tabConfig, columnOptions }: ListConf): Promise<Tab[]> {
  const field = columnOptions?.find(({ __vModel__ }) => __vModel__ === tabConfig?.relationField)
  if (!tabConfig?.on || !field) return []
  const { dataType, dictionaryType } = field.__config__
  const options =
    dataType === 'dictionary'
      ? // The next load of the list asks again for what didn't come.
        await useBaseStore()
          .getDicDataSelector(dictionaryType)
          .catch(() => [])
      : (field.options ?? [])
  const { text, value } = partsOf(field)
  const own = options.map((option): Tab => ({ text: String(option[text] ?? ''), value: option[value] }))
  return tabConfig.hasAllTab ? [{ text: '全部', value: '' }, ...own] : own
}

/** The records of a model, as they are sought and ordered. */
export function useRecords(config: ModelConfig, modelId: string, conf: ListConf) {
  const searchFields = searchFieldsOf(conf)
  const search = shallowRef<Values>(searchStart(searchFields))
  const order = shallowRef<readonly string[]>([])
  const tabs = shallowRef<Tab[]>([])
  const tab = shallowRef(0)

  function query() {
    const value = tabs.value[tab.value]?.value ?? ''
    return queryOf(search.value, value === '' ? {} : { [conf.tabConfig?.relationField ?? '']: value })
  }
  const list = usePagedList<ListedRecord>(
    async ({ number, size }) => {
      tabs.value = await tabsOf(conf)
      if (isPreview(config)) return { data: [] }
      const { data } = await getModelList<Row>(modelId, {
        currentPage: number,
        pageSize: size === Infinity ? 1_000_000 : size,
        menuId: config.id,
        sidx: (order.value.length ? order.value : defaultSort(conf)).join(),
        keyword: '',
        queryJson: query(),
      })
      return { data: (data?.list ?? []).map((row, index) => ({ index, ...row })) }
    },
    { size: conf.hasPage ? (conf.pageSize ?? 20) : Infinity, of: [search, order, tab] },
  )
  refresh.on(() => void list.refresh())

  const scripts = listScripts(conf, {
    page: usePage(),
    refresh: () => void list.reload(),
    write: (changed) => (list.rows = changed as ListedRecord[]),
    writeRow: (index, changed) =>
      (list.rows = done = list.rows.map((row, at) => (at === index ? (changed as ListedRecord) : row))),
  })
  /** What the design's scripts have made of the rows. */
  let done: readonly ListedRecord[] = []
  watch(
    () => list.rows,
    async (rows) => {
      if (!rows.length || rows === done) return
      await scripts.afterOnload(() => list.rows)
      done = list.rows
    },
    { flush: 'post' },
  )
  return { list, scripts, tabs, tab, searchFields, search, order }
}
