/*
 * Acts for others in the messaging: writes as a colleague, starts the assistant's answer, changes
 * who is in a group, mutes it or withdraws its last message. The acts turn the form's strings into
 * a conversation, then leave the change to messagingNews. Muting alone sets a field of the
 * conversation here, so that act calls touch and tellMembers itself.
 */
import { refuse } from '../answers.ts'
import { foundPerson, personField, type Control, type Field } from '../controls.ts'
import {
  conversations,
  conversationsOf,
  dialogOf,
  privateOf,
  touch,
  type Conversation,
} from '../site/messagingDialogs.ts'
import { answerByBot, join, remove, speak, tellMembers, withdraw } from '../site/messagingNews.ts'
import { people, personOf } from '../site/people.ts'
import { plain } from '../plain.ts'

const names = people.map(({ id, name }) => [id, name] as const)

/**
 * Escaping comes before the line breaks: the other way round, plain would escape the inserted
 * break tags too, and they would show as text.
 */
const html = (text: string) => `<p>${plain(text).replaceAll('\n', '<br>')}</p>`

const groups = () => [...conversations.values()].filter(({ type }) => type === 'group')
const groupField = (): Field => ({
  name: 'group',
  label: '群',
  options: groups().map(({ id, name }) => [String(id), name]),
  value: String(groups()[0]?.id),
})
/**
 * The form sends strings while the conversations are looked up by number. A missing id becomes
 * NaN, finds nothing and is refused.
 */
const foundGroup = (id: unknown): Conversation => conversations.get(Number(id)) ?? refuse('没有这个群')

export default [
  {
    title: '以同事身份发消息',
    about: '写进两人的聊天，或同事所在的第一个群。',
    fields: () => [
      personField('from', '谁', '1003'),
      { name: 'to', label: '发给', options: [['group', '群聊'], ...names], value: '1001' },
      { name: 'text', label: '内容', value: '3号楼的模板支好了，请来验收。' },
    ],
    button: '发送',
    act({ from, to, text }) {
      if (!text) return refuse('请输入内容')
      // `to` holds either the word group or a person's id. The group is the first one found among
      // the sender's own conversations, so a colleague in no group is refused.
      const conversation =
        to === 'group'
          ? (conversationsOf(Number(from)).find(({ type }) => type === 'group') ?? refuse('这位同事不在群里'))
          : privateOf(Number(from), Number(to))
      speak(conversation, Number(from), { msg: { text: html(text) } })
      return `已发送给${conversation.name || personOf(to)?.name}`
    },
  },
  {
    title: '小助手在群里回答',
    about: '一段一段地写出来。在群里 @ 小助手也会回答。',
    fields: () => [groupField()],
    button: '回答',
    act({ group }) {
      answerByBot(foundGroup(group))
      return '正在回答'
    },
  },
  {
    title: '群成员',
    about: '把人拉进群，或移出群，也包括正开着聊天的人。',
    fields: () => [
      groupField(),
      personField('who', '谁', '1002'),
      {
        name: 'change',
        label: '做什么',
        options: [
          ['remove', '移出'],
          ['join', '拉进'],
        ],
        value: 'remove',
      },
    ],
    button: '执行',
    act({ group, who, change }) {
      const person = foundPerson(who)
      const [conversation, id] = [foundGroup(group), Number(who)]
      const isIn = conversation.seats.has(id)
      // Joining needs somebody outside the group, removing somebody inside. The condition holds
      // just when the wish is already fulfilled, so isIn alone picks the right message.
      if (change === 'join' ? isIn : !isIn) refuse(isIn ? '已经在群里' : '不在群里')
      if (change === 'join') join(conversation, [id], '管理员')
      else remove(conversation, id, '管理员')
      return `${person.name}已${change === 'join' ? '进' : '出'}群`
    },
  },
  {
    title: '全员禁言',
    about: '禁言后只有管理员能说话。',
    rows: () =>
      groups().map(({ id, name, isMute }) => ({
        text: name,
        button: isMute ? '解除' : '禁言',
        row: String(id),
      })),
    act({ row }) {
      const group = foundGroup(row)
      // The flag flips before the members are told, so that dialogOf runs on the new state; the
      // returned sentence reads the new value too.
      group.isMute = !group.isMute
      touch(group)
      tellMembers(group, 'groupUpdate', (member) => dialogOf(group, member))
      return group.isMute ? '已禁言' : '已解除禁言'
    },
  },
  {
    title: '同事撤回消息',
    about: '撤回群里最后一条。',
    fields: () => [groupField()],
    button: '撤回',
    act({ group }) {
      const conversation = foundGroup(group)
      // For an empty list at(-1) gives undefined, which ends in the refusal before withdraw is
      // called.
      withdraw(conversation, conversation.said.at(-1) ?? refuse('群里没有消息'))
      return '已撤回'
    },
  },
] satisfies Control[]
