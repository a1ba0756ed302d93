import { answers, refuse, textOf, whole } from '../answers.ts'
import { dialogOf, found } from '../site/messagingDialogs.ts'
import { speak } from '../site/messagingNews.ts'
import { currentMembership } from '../site/memberships.ts'

export default answers({
  'POST /api/dialog/group/add': ({ me, body }) => {
    const userIds = Array.isArray(body.userIds) ? body.userIds.map(Number) : []
    const name = textOf(body.chatName).trim() || refuse('请输入群名称')
    if (!userIds.some((id) => id !== Number(me.id))) refuse('请选择群成员')
    const ownerId = Number(me.id)
    const projectId = currentMembership(me)?.projectId ?? ''
    const group = found({ name, ownerId, projectId, members: [...new Set([ownerId, ...userIds])] })
    speak(group, ownerId, { type: 'notice', msg: { notice: `${me.name}创建了群聊` } })
    return whole({ code: 200, msg: '创建成功', data: dialogOf(group, ownerId) })
  },
})
