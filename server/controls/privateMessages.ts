/*
 * Sends a private message from one person to another, and pushes an invitation to a project to
 * somebody's phone. The invitation is made first, because its key travels inside the page address
 * that the push carries.
 */
import { refuse } from '../answers.ts'
import { foundPerson, personField, type Control } from '../controls.ts'
import { invite } from '../site/invitations.ts'
import { areFriends, deliver } from '../site/privateMessages.ts'
import { projectOf } from '../site/projects.ts'
import { push } from '../site/pushes.ts'

export default [
  {
    title: '以好友身份发私信',
    fields: () => [
      personField('from', '谁', '1002'),
      personField('to', '发给', '1001'),
      { name: 'text', label: '内容', value: '资料放在项目部了。' },
    ],
    button: '发送',
    act({ from, to, text }) {
      const [sender, friend] = [foundPerson(from), foundPerson(to)]
      // The check comes before deliver, so two people who aren't friends leave no message behind.
      if (!areFriends(sender, friend)) refuse('关注了对方，或被对方关注，才能发私信')
      deliver(sender, friend, 101, text || '你好')
      return `已发给${friend.name}`
    },
  },
  {
    title: '转发项目邀请',
    about: '推送打开选择好友的页面。',
    fields: () => [personField('who', '谁', '1001')],
    button: '推送',
    act({ who }) {
      const person = foundPerson(who)
      const key = invite({ kind: 'quickMark', projectId: '2001', inviterId: person.id })
      // 36,000,000 milliseconds are ten hours; toISOString writes the time in UTC.
      const tenHoursLater = new Date(Date.now() + 36_000_000).toISOString()
      const data = JSON.stringify({ key, projectName: projectOf('2001')?.name, tenHoursLater })
      // Encoded, because the quotes, braces and any & of the JSON would otherwise break the query
      // apart.
      const target = `/pages/circle/message/file?data=${encodeURIComponent(data)}`
      push(person, { title: '邀请工友', text: '把项目邀请转发给好友', target })
      return `已推送给${person.name}`
    },
  },
] satisfies Control[]
