/*
 * Pushes a text and a page to one person's phone. Somebody without an open websocket is refused
 * before push is called, so the answer tells of a push only when a phone was connected.
 */
import { refuse } from '../answers.ts'
import { foundPerson, personField, type Control } from '../controls.ts'
import { sockets } from '../planSocket.ts'
import { push } from '../site/pushes.ts'

export default [
  {
    title: '推送',
    about: '应用开着时直接打开页面；在后台时先显示通知，点开才打开。',
    fields: () => [
      personField('who', '推送给'),
      { name: 'target', label: '页面', value: '/pages/Enterprise/index' },
      { name: 'text', label: '内容', value: '您有一条新消息' },
    ],
    button: '推送',
    act({ who, target = '', text = '' }) {
      const person = foundPerson(who)
      if (!sockets.isOnline(person)) refuse(`${person.name}没有打开应用`)
      push(person, { title: '示例工地', text, target })
      return `已推送给${person.name}`
    },
  },
] satisfies Control[]
