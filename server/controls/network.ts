import { foundPerson, personField, type Control } from '../controls.ts'
import { disconnect } from '../lines.ts'
import { sockets } from '../planSocket.ts'
import { people } from '../site/people.ts'

export default [
  {
    title: '断网',
    about: '断开某人手机的全部连接。断网期间他的请求都得不到回应。',
    fields: () => [
      personField('who', '谁'),
      {
        name: 'seconds',
        label: '多久',
        options: [
          ['0', '只断一次'],
          ['5', '5 秒'],
          ['15', '15 秒'],
          ['60', '1 分钟'],
        ],
        value: '15',
      },
    ],
    button: '断开',
    act({ who, seconds }) {
      const person = foundPerson(who)
      disconnect(person, Number(seconds))
      return Number(seconds) ? `${person.name}断网 ${seconds} 秒` : `${person.name}的连接已断开`
    },
    rows: () =>
      people.filter(sockets.isOnline).map(({ name, mobile }) => ({ text: name, about: `${mobile}　在线` })),
  },
] satisfies Control[]
