/* The app's own chat, with a long conversation that the phone knows already. */
import { createPinia } from 'pinia'
import App from '@/App.vue'
import PageState from '@/components/frame/PageState/index.vue'
import { createApp } from '@/platform/drawn'
import { startPages } from '@/platform/pages'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { receive } from '@/store/modules/plan/socket/frames'
import { state } from '@/store/modules/plan/state'
import { saveUserBasic } from '@/store/modules/plan/users/basics'
import '@/styles/tokens.css'
import '@/styles/base.css'

const dialogId = 1
const people = 12
const words = [
  '收到',
  '1号塔吊今天早检正常，力矩限位、高度限位都试过了。',
  '照片发群里一下。',
  '今天进场钢筋 32 吨，质保书已交资料室，请林工核对一下炉批号，不对的退回去。',
]

const message = (id: number) => ({
  id,
  dialogId,
  userId: 7 + (id % people),
  type: 'text',
  msg: { text: `<p>${words[id % words.length]}</p>` },
  createTime: `2026-03-0${1 + (id % 9)} 10:00:00`,
  readTime: '2026-03-10 10:00:00',
  prevId: id - 1,
  nextId: 0,
})

const all = Array.from({ length: 5000 }, (_, at) => message(at + 1))
const dialog = { id: dialogId, type: 'group', groupType: 'user', name: '项目部', people, ownerId: 7 }

/* Nothing comes before the newest page: so the list shows all that the phone has. */
const newest = all.slice(-25).map((one) => ({ ...one, prevId: 0 }))
const answers: Record<string, unknown> = {
  '/api/dialog/msg/list': { list: newest, dialog, time: 0 },
  '/api/users/basic': [],
}
globalThis.fetch = async (address) => {
  const data = answers[new URL(String(address), location.href).pathname] ?? null
  return new Response(JSON.stringify({ code: 200, msg: '', data }))
}

Object.assign(state, { userId: 7, projectId: 'p1', userToken: 'a' })
for (let at = 0; at < people; at++) saveUserBasic({ userId: 7 + at, nickname: `工友${at}`, userimg: '' })

startPages(
  [
    { path: 'entry', meta: { isEntry: true, isTabBar: true, style: 'custom' } },
    { path: 'pages/news/DialogWrapper/index', meta: { style: 'custom' } },
  ],
  {
    loaders: {
      entry: () => import('./Entry.vue'),
      'pages/news/DialogWrapper/index': () => import('@/pages/news/DialogWrapper/index.vue'),
    },
    missing: PageState,
    waiting: PageState,
  },
)
createApp(App).use(createPinia()).mount(document.querySelector('#app')!)

let last = all.length
Object.assign(globalThis, {
  /** A chat that was left keeps few of its messages, so that each opening gets all of them again. */
  fill() {
    saveDialog(dialog as never)
    saveDialogMsg(all as never)
  },
  /** A colleague's message arrives. */
  receiveMessage() {
    const data = { ...message(++last), userId: 8, readTime: null }
    receive(JSON.stringify({ type: 'dialog', mode: 'add', msgId: 'a', data }), () => {})
    return last
  },
})
