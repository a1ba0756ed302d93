import { modalConfirm, modalInput } from '@/functions/modals'
import { actionSheet } from '@/platform/feedback'
import { usePlanStore, type PlanColumn } from '@/store/modules/plan'
import { updateColumn } from '@/store/modules/plan/api/plans'

const rename = ({ id, name: value }: PlanColumn) =>
  modalInput({
    title: '修改列表',
    value,
    placeholder: '请输入列表名称',
    okText: '确定',
    check: (name) => (name.trim() ? undefined : '列表名称不能为空'),
    onOk: (name) => saveColumn(updateColumn({ id, name: name.trim() })),
  })

/** Keeps a column that the server adds or renames; answers with what it says about that. */
export async function saveColumn(saving: ReturnType<typeof updateColumn>): Promise<string> {
  const { data, msg } = await saving
  await usePlanStore().saveColumn(data)
  return msg
}

const remove = ({ id, name = '' }: PlanColumn) =>
  modalConfirm({
    title: '提示',
    content: `你确定要删除列表【${name}】及列表内的任务吗？`,
    onOk: async () => (await usePlanStore().removeColumn(id)).msg,
  })

export async function openColumnMenu(column: PlanColumn) {
  const actions = [{ name: '修改' }, { name: '删除', color: 'var(--danger)' }]
  const choice = await actionSheet({ title: column.name, actions })
  if (choice !== undefined) await [rename, remove][choice]?.(column)
}
