import { chooseUsers } from '@/components/person/UserSelect/open'
import { messageSuccess, messageWarning, modalConfirm, toldOf } from '@/functions/modals'
import { push, switchTab } from '@/platform/pages'
import { usePlanStore, type DialogRecord } from '@/store/modules/plan'
import * as calls from '@/store/modules/plan/api/dialogs'
import { base64 } from '@/utils/qv'

/* What the menu of a chat does with the whole conversation. */

/** Conversations that the person leaves or ends; nobody has to tell them. */
const leaving = new Set<number>()
export const isLeaving = (dialogId: number) => leaving.has(dialogId)

/** Asks, and goes back to the messages once the conversation is gone. */
const end = (dialogId: number, content: string, act: () => Promise<{ msg: string }>) =>
  modalConfirm({
    title: '提示！',
    content,
    async onOk() {
      const plan = usePlanStore()
      leaving.add(dialogId)
      try {
        messageSuccess((await act()).msg)
        await plan.forgetDialog(dialogId)
        switchTab('/pages/news/index')
      } catch (failure) {
        messageWarning(toldOf(failure))
      } finally {
        leaving.delete(dialogId)
      }
    },
  })

export const leaveGroup = (dialogId: number) =>
  end(dialogId, '你确定要退出群组吗？', () => calls.removeFromGroup({ dialogId }))

export const disbandGroup = ({ id, name }: DialogRecord) =>
  end(id, `你确定要解散【${name}】群组吗？`, () => calls.disbandGroup(id))

/** Hands a group over to one of its members. The choice stays until that worked. */
export const transferGroup = ({ id }: DialogRecord) =>
  chooseUsers(
    { title: '选择新的群主', multipleMax: 1, dialogId: id, disabledChoice: [usePlanStore().userId] },
    [],
    async ([userId]) => {
      if (!userId) throw '请选择新的群主'
      const { data, msg } = await calls.transferGroup({ dialogId: id, userId: Number(userId) })
      messageSuccess(msg)
      await usePlanStore().saveDialog(data)
    },
  )

/** The office's form for reports and feedback. */
const reportForm = '695177665614709061'

export function report() {
  const record = {
    btnType: 'btn_edit',
    currentMenu: encodeURIComponent(JSON.stringify({ formList: [], menuId: '', useFormPermission: false })),
    enableEdit: true,
    examineRecordId: '',
    id: '',
    index: '',
    isPreview: false,
    labelS: { btn_edit: '编辑' },
    list: [],
    modelId: reportForm,
  }
  push('/pages/apply/dynamicModel/form', { config: base64.encode(JSON.stringify(record), false) })
}
