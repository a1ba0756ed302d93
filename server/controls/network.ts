/*
 * Disturbs the network on purpose, by cutting a person's connections or by entering a trouble into
 * the shared map troubles. A trouble is stored under its target, a person and a part of the path,
 * and lasts until a time or for one call. Running troubles and the last calls are listed as rows,
 * and the buttons of both come back to the same act as the form.
 */
import { foundPerson, personField, type Control, type Field } from '../controls.ts'
import { disconnect } from '../lines.ts'
import { sockets } from '../planSocket.ts'
import { people } from '../site/people.ts'
import { lastCalls, sidesOf, troubles, type Target } from '../troubles.ts'

/**
 * The choice '0' means no duration, so each caller words it for its own case.
 */
const secondsField = (first: string, value: string): Field => ({
  name: 'seconds',
  label: '多久',
  options: [
    ['0', first],
    ['5', '5 秒'],
    ['15', '15 秒'],
    ['60', '1 分钟'],
    ['600', '10 分钟'],
  ],
  value,
})

/**
 * The values are either a word or a number of seconds; act keeps the two words and turns the rest
 * into numbers.
 */
const kinds: readonly (readonly [value: string, text: string])[] = [
  ['lost', '办好了，但答复丢失'],
  ['refused', '不办，报告失败'],
  ['3', '办好了，3 秒后答复'],
  ['10', '办好了，10 秒后答复'],
  ['30', '办好了，30 秒后答复'],
]

/** Whose calls, and which of them. */
function textOf(target: Target) {
  const [who, part] = sidesOf(target)
  return `${who?.name ?? '所有人'}　${part || '所有请求'}`
}

/**
 * Marks the rows that end a trouble. Rows of the last calls are bare targets, so act tells the two
 * apart by this beginning and cuts it off, space included, to get the key.
 */
const ending = '结束 '

export default [
  {
    title: '断网',
    about: '断开某人手机的全部连接。断网期间他的请求都得不到回应。',
    fields: () => [personField('who', '谁'), secondsField('只断一次', '15')],
    button: '断开',
    act({ who, seconds }) {
      const person = foundPerson(who)
      disconnect(person, Number(seconds))
      return Number(seconds) ? `${person.name}断网 ${seconds} 秒` : `${person.name}的连接已断开`
    },
    rows: () =>
      people.filter(sockets.isOnline).map(({ name, mobile }) => ({ text: name, about: `${mobile}　在线` })),
  },
  {
    title: '请求出问题',
    about: '让应用的请求失败、变慢或收不到答复。在应用里先做一次，那个请求就列在下面。',
    fields: () => [
      { name: 'kind', label: '出什么问题', options: kinds },
      secondsField('只有下一次', '0'),
      {
        name: 'who',
        label: '谁的请求',
        options: [['', '所有人'], ...people.map(({ id, name }) => [id, name] as const)],
      },
      { name: 'part', label: '请求地址包含（不填：所有请求）' },
    ],
    button: '开始',
    act({ kind, seconds, who = '', part = '', row }) {
      if (row?.startsWith(ending)) {
        troubles.delete(row.slice(ending.length) as Target)
        return '已恢复正常'
      }
      // A picked call is a whole target already. Otherwise the form makes one: who '1003' and part
      // 'post/save' give '1003 post/save', and two empty fields leave a single space, which stands
      // for everybody's requests.
      const target = (row || `${who} ${part.trim()}`) as Target
      troubles.set(target, {
        kind: kind === 'lost' || kind === 'refused' ? kind : Number(kind),
        until: Number(seconds) ? Date.now() + Number(seconds) * 1000 : undefined,
      })
      return `等着出问题：${textOf(target)}`
    },
    rows: () => [
      ...[...troubles].map(([target, { kind, until }]) => ({
        text: textOf(target),
        about: `${kinds.find(([value]) => value === String(kind))?.[1]}${until ? '' : '，只有下一次'}`,
        button: '结束',
        row: ending + target,
      })),
      ...lastCalls.map((call) => ({ text: textOf(call), button: '就这个', row: call })),
    ],
  },
] satisfies Control[]
