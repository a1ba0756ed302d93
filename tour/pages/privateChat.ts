/*
 * Tours the private chat, the list of such chats, and the pages for project invitations. The chat
 * partner is looked up in the server's data, and the resulting `query` is shared by the stops that
 * open the chat. `send` puts a message through to the end, and `answer` waits for the friend's
 * reply. Two stops reload the page to see that a sent message is still there.
 */
import type { Page } from 'playwright-core'
import { personOf } from '../../server/site/people.ts'
import { top, type Stop } from '../stop.ts'

const friend = personOf('1002')
/**
 * Empty strings stand in if 1002 is not found, so the module still loads.
 */
const query = { id: friend?.userCode ?? '', name: friend?.name ?? '' }
const invitation = {
  key: 'ProjectQuickMark:tour',
  projectName: '云栖湾三期住宅项目',
  tenHoursLater: '2027-01-01',
}

/** What the friend writes back; now and then it is an invitation. */
const answer = (phone: Page) =>
  top(phone)
    .getByText(/我在工地|收到|明天|照片|邀请/)
    .first()
    .waitFor()

/** On a fast line, the sign that it is on its way is hardly seen. */
async function send(phone: Page, text: string) {
  await top(phone).getByRole('textbox', { name: '消息' }).fill(text)
  await top(phone).getByText('发送', { exact: true }).click()
  // First the message must be in the chat, then the sign for sending must be gone. The other way
  // round, the second wait could pass before the message was even drawn, since 'hidden' is also
  // met by a sign that does not exist.
  await top(phone).getByText(text).waitFor()
  await top(phone).getByLabel('发送中').waitFor({ state: 'hidden' })
}

export default [
  {
    path: 'pages/chatWindow/index',
    query,
    about: 'a text that is still there after a restart',
    steps: async (phone) => {
      await send(phone, '钢筋验收单签好了吗？')
      await phone.reload()
      await top(phone).getByText('钢筋验收单签好了吗？').waitFor()
      // A message restored as failed would still show its text, so the sign for a failed one is
      // checked too.
      await top(phone).getByLabel('发送失败，点击重发').waitFor({ state: 'hidden' })
    },
  },
  {
    path: 'pages/chatWindow/index',
    query,
    about: 'on a full phone',
    steps: async (phone) => {
      await send(phone, '图纸在资料室')
      // Limits storage through the DevTools protocol, which Playwright offers for Chromium only.
      // The message is sent beforehand; with a quota of one byte for the origin, the chat must
      // still show it after the reload.
      const phones = await phone.context().newCDPSession(phone)
      const { origin } = new URL(phone.url())
      await phones.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 })
      await phone.reload()
      await top(phone).getByText('图纸在资料室').waitFor()
    },
  },
  {
    path: 'pages/chatWindow/index',
    query,
    about: 'its signs',
    steps: (phone) => top(phone).getByLabel('表情').click(),
  },
  {
    path: 'pages/circle/message/PrivateLetter',
    about: 'a chat in the list',
    steps: async (phone) => {
      // Changing the hash keeps the app loaded with the list behind the chat, where opening a new
      // address could start it afresh. That is why 返回 can lead back to the list below.
      await phone.evaluate(
        (hash) => (location.hash = hash),
        `#/pages/chatWindow/index?id=${query.id}&name=${query.name}`,
      )
      await send(phone, '在吗')
      await answer(phone)
      await phone.getByLabel('返回').last().click()
      await top(phone).getByText(query.name).waitFor()
    },
  },
  {
    path: 'pages/circle/message/PrivateLetter',
    // Holds only as long as the list has no chat in it.
    steps: (phone) => top(phone).getByText('暂无消息内容').waitFor(),
  },
  { path: 'pages/circle/message/file', query: { data: invitation } },
  {
    path: 'pages/circle/message/multiple',
    query: { data: invitation },
    about: 'invites friends',
    steps: async (phone) => {
      await top(phone).getByText(query.name).click()
    },
  },
] satisfies Stop[]
