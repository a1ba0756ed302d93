import { chooseUsers } from '@/components/person/UserSelect/open'
import { messageSuccess, messageWarning, modalConfirm, toldOf } from '@/functions/modals'
import { push, switchTab } from '@/platform/pages'
import { usePlanStore, type DialogRecord } from '@/store/modules/plan'
import { base64 } from '@/utils/qv'

/* What the menu of a chat does with the whole conversation. */

/** Conversations that the person leaves or ends; nobody has to tell them. */
const leaving = new Set<number>()
export const isLeaving = (dialogId: number) => leaving.has(dialogId)

/** Asks, and goes back to the messages once the conversation is gone. */
const end = (dialogId: number, content: string, url: string) =>
  modalConfirm({
    title: '提示！',
    content,
    async onOk() {
      const plan = usePlanStore()
      leaving.add(dialogId)
      try {
        const { msg } = await plan.call({ url, data: { dialogId } })
        messageSuccess(msg)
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
  end(dialogId, '你确定要退出群组吗？', '/api/dialog/group/deluser')

export const disbandGroup = ({ id, name }: DialogRecord) =>
  end(id, `你确定要解散【${name}】群组吗？`, '/api/dialog/group/disband')

/** Hands a group over to one of its members. The choice stays until that worked. */
export const transferGroup = ({ id }: DialogRecord) =>
  chooseUsers(
    { title: '选择新的群主', multipleMax: 1, dialogId: id, disabledChoice: [usePlanStore().userId] },
    [],
    async ([userId]) => {
      if (!userId) throw '请选择新的群主'
      const plan = usePlanStore()
      const data = { dialogId: id, userId: Number(userId) }
      const answer = await plan.call<DialogRecord>({ url: '/api/dialog/group/transfer', data })
      messageSuccess(answer.msg)
      await plan.saveDialog(answer.data)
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
