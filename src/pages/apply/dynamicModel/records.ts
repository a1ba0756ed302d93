import { shallowRef, watch } from 'vue'
import type { Values } from '@/areas/forms/fields'
import { defaultSort, queryOf, searchFieldsOf, searchStart } from '@/areas/forms/list'
import { listScripts } from '@/areas/forms/scripts/listScripts'
import { usePagedList } from '@/composables/pagedList'
import { isPreview, refresh } from '@/services/records'
import { useBaseStore } from '@/store/modules/base'
import type { ListConf, Option } from '@/utils/api/formConf'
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

const all: Option = { fullName: '全部', id: '' }

/** The tabs above a list: the options of one of its fields. */
async function tabsOf({ tabConfig, columnOptions }: ListConf): Promise<Option[]> {
  const field = columnOptions?.find(({ __vModel__ }) => __vModel__ === tabConfig?.relationField)
  if (!tabConfig?.on || !field) return []
  const { options = [], props, __config__: config } = field
  const first = tabConfig.hasAllTab ? [all] : []
  if (config.dataType !== 'dictionary') return [...first, ...options]
  const entries = await useBaseStore()
    .getDicDataSelector(config.dictionaryType)
    .catch(() => [])
  const isCoded = props?.value === 'enCode'
  return [...first, ...entries.map((one) => (isCoded ? { ...one, id: String(one.enCode) } : one))]
}

/** The records of a model, as they are sought and ordered. */
export function useRecords(config: ModelConfig, modelId: string, conf: ListConf) {
  const searchFields = searchFieldsOf(conf)
  const search = shallowRef<Values>(searchStart(searchFields))
  const order = shallowRef<readonly string[]>([])
  const tabs = shallowRef<Option[]>([])
  const tab = shallowRef(0)

  function query() {
    const id = tabs.value[tab.value]?.id ?? ''
    return queryOf(search.value, id === '' ? {} : { [conf.tabConfig?.relationField ?? '']: id })
  }
  const list = usePagedList<ListedRecord>(
    async ({ number, size }) => {
      if (isPreview(config)) return { data: [] }
      tabs.value = await tabsOf(conf)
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

  const scripts = listScripts({
    refresh: () => void list.reload(),
    write: (changed) => (list.rows = changed as ListedRecord[]),
  })
  /** What the design's script has made of the rows. */
  let done: readonly ListedRecord[] = []
  watch(
    () => list.rows,
    async (rows) => {
      if (!rows.length || rows === done) return
      await scripts.afterOnload(conf.funcs?.afterOnload, () => list.rows)
      done = list.rows
    },
    { flush: 'post' },
  )
  return { list, scripts, tabs, tab, searchFields, search, order }
}
