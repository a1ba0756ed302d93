import { refuse } from '../answers.ts'
import { foundPerson, personField, type Control } from '../controls.ts'
import { begin, conversations, speakUp } from '../site/assistant.ts'
import { fallDue, schedules } from '../site/assistantPushes.ts'
import { people } from '../site/people.ts'
import { photoOf } from '../site/photos.ts'

const sights = {
  bare: '西门发现1人未佩戴安全帽，请立即提醒。',
  edge: '3号楼五层洞口没有防护，请立即处理。',
  box: '配电箱门敞开，请电工检查后上锁。',
}

export default [
  {
    title: 'AI监控发现问题',
    about: '写进这个人的监控对话，带现场照片。',
    fields: () => [
      personField('who', '谁'),
      { name: 'sight', label: '发现', options: Object.entries(sights), value: 'bare' },
    ],
    button: '发现',
    act({ who, sight }) {
      const person = foundPerson(who)
      const scene = (Object.keys(sights) as (keyof typeof sights)[]).find((one) => one === sight) ?? 'bare'
      const own = [...conversations.values()].find(({ ownerId, type }) => ownerId === person.id && type === 1)
      speakUp(own ?? begin(person.id, 2, 1), sights[scene], [photoOf(scene, 1), photoOf(scene, 2)])
      return `已告诉${person.name}`
    },
  },
  {
    title: 'AI定时任务到期',
    about: '重新查询数据，并推送给能看见它的人。',
    rows: () =>
      [...schedules.values()].map((one) => ({
        text: one.name,
        about: `${people.find(({ id }) => id === one.ownerId)?.name}创建，已推送${one.deliveries.length}次`,
        button: '到期',
        row: String(one.id),
      })),
    act: ({ row }) => `已推送给${fallDue(schedules.get(Number(row)) ?? refuse('没有这个定时任务'))}人`,
  },
] satisfies Control[]
