/*
 * Founds, changes and disbands groups, moves people in and out of them, and keeps the bot's
 * settings. Handlers that change a group first check who is asking, often through `owned`, then
 * alter the shared conversation object, and afterwards tell the members. `changed` does the
 * telling for edits and transfers and also returns the group as the asking person sees it.
 */
import type * as dialogCalls from '@/store/modules/plan/api/dialogs'
import type * as userCalls from '@/store/modules/plan/api/users'
import { answers, numberOf, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { idOf, named } from '../site/messagingAccess.ts'
import {
  basicOf,
  bot,
  botSettings,
  conversations,
  dialogOf,
  enter,
  found,
  touch,
  type Conversation,
} from '../site/messagingDialogs.ts'
import { join, notify, remove, tellMembers } from '../site/messagingNews.ts'
import { currentMembership } from '../site/memberships.ts'

/* Groups, and who is in them. */

const idsIn = (value: unknown) =>
  Array.isArray(value) ? value.map((id) => numberOf(id)).filter(Boolean) : []

/**
 * Without a current membership the comparison is with undefined, so the person does not count as
 * an admin.
 */
const isAdmin = ({ me }: Ask) => currentMembership(me)?.identityType === '1'

/** A group, if the person may change it. */
function owned(ask: Ask): Conversation {
  const group = named(ask)
  // A group of type 'all' answers to admins instead of to its `ownerId`.
  const mayChange = group.groupType === 'all' ? isAdmin(ask) : group.ownerId === idOf(ask)
  // Conversations that are not groups are refused here even when the owner matches.
  if (group.type !== 'group' || !mayChange) refuse('只有群主可以操作')
  return group
}

const saying = (msg: string, data: unknown = null) => whole({ code: 200, msg, data })

/** Everybody sees a group as it is now. */
function changed(group: Conversation, ask: Ask) {
  touch(group)
  // The conversation is shaped separately for each member, because `dialogOf` depends on who looks
  // at it.
  tellMembers(group, 'groupUpdate', (member) => dialogOf(group, member))
  return dialogOf(group, idOf(ask))
}

export default answers({
  'POST /api/dialog/group/add': (ask) => {
    const { me, body } = ask
    // The founder comes first and duplicates fall out: founder 5 with ids 5, 7, 7 gives 5 and 7.
    // Ids of 0 were dropped by `idsIn`.
    const members = [...new Set([idOf(ask), ...idsIn(body.userIds)])]
    if (members.length < 2) refuse('请选择群成员')
    const names = members.map((id) => basicOf(id)?.nickname).join('、')
    // A blank chat name falls back to the first 20 characters of the members' joined nicknames.
    const group = found({
      name: textOf(body.chatName).trim() || names.slice(0, 20),
      ownerId: idOf(ask),
      projectId: currentMembership(me)?.projectId ?? '',
      members,
    })
    notify(group, `${me.name}创建了群聊`)
    return saying('创建成功', dialogOf(group, idOf(ask)))
  },
  'POST /api/dialog/user': (ask): ReplyTo<typeof dialogCalls.dialogMembers> => {
    const { seats, ownerId } = named(ask)
    // Seats whose person is unknown to `basicOf` are left out, and the owner is given as the
    // inviter of all members.
    return [...seats].flatMap(([userId, { joined }]) => {
      const basic = basicOf(userId)
      return basic ? { ...basic, createTime: joined, inviter: ownerId } : []
    })
  },
  'POST /api/dialog/group/edit': (ask) => {
    // With the `admin` flag the owner check is replaced by the admin check on the next line, so
    // the flag alone opens nothing.
    const group = ask.body.admin ? named(ask) : owned(ask)
    if (ask.body.admin && !isAdmin(ask)) refuse('只有管理员可以操作')
    // Fields that were not sent keep their value. A name may not be blank, while an empty avatar
    // is accepted.
    if ('chatName' in ask.body) group.name = textOf(ask.body.chatName).trim() || refuse('请输入群名称')
    if ('avatar' in ask.body) group.avatar = textOf(ask.body.avatar)
    return saying('修改成功', changed(group, ask))
  },
  'POST /api/dialog/group/adduser': (ask) => {
    const group = named(ask)
    // Unknown people and those already seated are dropped; if nobody is left, the request is
    // refused.
    const added = idsIn(ask.body.userIds).filter((id) => basicOf(id) && !group.seats.has(id))
    if (!added.length) refuse('请选择群成员')
    if (group.ownerId && group.ownerId !== idOf(ask)) refuse('只有群主可以添加成员')
    join(group, added, ask.me.name)
    return saying('添加成功')
  },
  'POST /api/dialog/group/deluser': (ask) => {
    const group = named(ask)
    // Without ids the person means themselves, which is how leaving works. Just the first id is
    // used.
    const [userId = idOf(ask)] = idsIn(ask.body.userIds)
    // Removing somebody else takes the owner's right. An owner cannot leave, as the group would
    // keep an `ownerId` without a seat.
    if (userId !== idOf(ask)) owned(ask)
    else if (group.ownerId === userId) refuse('群主不能退出群组，请先转让')
    remove(group, userId, userId === idOf(ask) ? undefined : ask.me.name)
    return saying('操作成功')
  },
  'POST /api/dialog/group/transfer': (ask) => {
    const group = owned(ask)
    const next = numberOf(ask.body.userId)
    if (!basicOf(next)) refuse('请选择新的群主')
    // The next owner need not be a member yet, so `enter` comes before ownership passes to them.
    enter(group, next)
    group.ownerId = next
    notify(group, `${basicOf(next)?.nickname}成为新的群主`)
    return saying('转让成功', changed(group, ask))
  },
  'POST /api/dialog/group/disband': (ask) => {
    const group = owned(ask)
    // The members are told before the group is taken out of `conversations`.
    tellMembers(group, 'groupDelete', () => ({ id: group.id }))
    conversations.delete(group.id)
    return saying('群组已解散')
  },
  'POST /api/users/bot/info': (): ReplyTo<typeof userCalls.botInfo> => ({
    ...botSettings,
    system_name: bot.nickname,
  }),
  'POST /api/users/bot/edit': ({ body }) => {
    // The shared objects are changed in place, so code that holds `bot` or `botSettings` sees the
    // new values. Fields missing from the request are overwritten too.
    Object.assign(bot, { nickname: textOf(body.name), userimg: textOf(body.avatar) })
    Object.assign(botSettings, { clear_day: numberOf(body.clear_day), webhook_url: textOf(body.webhook_url) })
    return saying('修改成功', { name: bot.nickname, avatar: bot.userimg })
  },
})
