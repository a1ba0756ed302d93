import { refuse } from '../answers.ts'
import { personField, type Control } from '../controls.ts'
import { conversationsOf, privateOf } from '../site/messagingDialogs.ts'
import { speak } from '../site/messagingNews.ts'
import { people, personOf } from '../site/people.ts'

const names = people.map(({ id, name }) => [id, name] as const)

const html = (text: string) =>
  `<p>${text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('\n', '<br>')}</p>`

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
      const conversation =
        to === 'group'
          ? (conversationsOf(Number(from)).find(({ type }) => type === 'group') ?? refuse('这位同事不在群里'))
          : privateOf(Number(from), Number(to))
      speak(conversation, Number(from), { msg: { text: html(text) } })
      return `已发送给${conversation.name || personOf(to)?.name}`
    },
  },
] satisfies Control[]
