import type { listScripts } from '@/areas/forms/scripts/listScripts'
import type { PagedList } from '@/composables/pagedList'
import { useSubmit } from '@/composables/submit'
import { actionSheet, modal, toast } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { isPreview, openRecord, type RecordPageParams } from '@/services/records'
import type { ListPermission } from '@/store/modules/base/permission'
import type { CustomButton } from '@/utils/api/formConf'
import { getDataInterfaceRes, type Row } from '@/utils/api/forms'
import { deteleModel, getModelInfo, type ModelConfig } from '@/utils/api/models'
import { getParamList } from '@/utils/qv'
import { stillHere } from '@/utils/app'
import type { ListedRecord } from './records'

interface Listed {
  config: ModelConfig
  modelId: string
  permission: ListPermission
  list: PagedList<ListedRecord>
  scripts: ReturnType<typeof listScripts>
}

/** What can be done with the records of a list, as far as its permissions and scripts allow. */
export function useRecordActions({ config, modelId, permission, list, scripts }: Listed) {
  const isReadOnly = config.webType === 4
  const can = (button: string) => permission.btnPermission.includes(`btn_${button}`)
  const allows = (button: string, row: ListedRecord) =>
    scripts.allows(permission.ruleOf(button), row, row.index)

  const paramsOf = async (row: ListedRecord): Promise<RecordPageParams> => ({
    modelId,
    id: row.id ?? '',
    btnType: can('edit') ? 'btn_edit' : 'btn_add',
    currentMenu: encodeURIComponent(JSON.stringify(permission.formPermission)),
    labelS: { btn_edit: permission.labelS.btn_edit },
    enableEdit: await allows('edit', row),
    flowState: row.flowState,
    examineRecordId: row.flowId,
    isPreview: isPreview(config),
  })

  /** Who may read a record reads it; who may only change it gets its form. */
  async function open(row: ListedRecord) {
    const here = stillHere()
    let kind: 'detail' | 'form' | undefined
    if (can('detail') && (await allows('detail', row))) kind = 'detail'
    else if ((can('detail') || can('edit')) && (await allows('edit', row))) kind = 'form'
    const params = await paramsOf(row)
    if (kind && here()) openRecord(kind, params)
  }
  async function add() {
    const here = stillHere()
    const params = await paramsOf({ index: 0 })
    if (here()) openRecord('form', params)
  }

  async function remove(row: ListedRecord) {
    if (!can('remove')) throw '未开启删除权限'
    if (!(await allows('remove', row))) throw '没有删除权限'
    const { confirmed } = await modal({ title: '提示', content: '删除后数据无法恢复', danger: true })
    if (!confirmed) return
    const { msg } = await deteleModel({ flowId: modelId, ids: [row.f_flow_task_id ?? ''] }, modelId)
    toast(msg)
    list.rows = list.rows.filter((one) => one !== row)
    void list.refresh()
  }

  /** The values of a record as they are stored; a list that is only read has no others. */
  async function storedIn(row: ListedRecord): Promise<Row | undefined> {
    if (isReadOnly) return row
    const { data } = await getModelInfo(modelId, row.id ?? '')
    return data?.data ? { ...(JSON.parse(data.data) as Row), id: row.id } : undefined
  }
  async function callInterface({ event = {} }: CustomButton, row: ListedRecord) {
    if (event.useConfirm) {
      const { confirmed } = await modal({ title: '提示', content: event.confirmTitle || '确认执行此操作' })
      if (!confirmed) return
    }
    const record = await storedIn(row)
    if (!record) return
    const paramList = getParamList(event.templateJson, record)
    const { msg } = await getDataInterfaceRes(event.interfaceId ?? '', { paramList })
    toast(msg)
    if (event.isRefresh) void list.reload()
  }
  async function press(button: CustomButton, row: ListedRecord) {
    const { label, value, event = {} } = button
    const here = stillHere()
    if (!(await allows(value, row))) throw `没有${label}权限`
    if (event.btnType === 1 && here()) {
      const data = { label, config: event, modelId, isPreview: isPreview(config) }
      push('/pages/apply/customBtn/index', { data: isReadOnly ? { ...data, row } : { ...data, id: row.id } })
    }
    if (event.btnType === 2) await scripts.run(event.func, row, list.rows.indexOf(row))
    if (event.btnType === 3) await callInterface(button, row)
  }

  const pressed = useSubmit(press)
  return {
    can,
    open: useSubmit(open),
    add: useSubmit(add),
    remove: useSubmit(remove),
    /** Offers the buttons that the design has beyond the usual ones. */
    async more(row: ListedRecord) {
      const buttons = permission.customBtnsPermission
      const at = await actionSheet({ actions: buttons.map(({ label }) => ({ name: label })) })
      if (at !== undefined) await pressed.run(buttons[at]!, row)
    },
  }
}
