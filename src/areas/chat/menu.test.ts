// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { DialogMessage, DialogRecord } from '@/store/modules/plan'
import { commandsOf, copiesOf, operationsOf } from './menu'

const said = (more: object = {}) =>
  ({
    id: 5,
    dialogId: 1,
    userId: 7,
    type: 'text',
    msg: { text: '<p>好</p>' },
    createTime: 'then',
    ...more,
  }) as DialogMessage
const labels = (list: { label: string }[]) => list.map(({ label }) => label).join(' ')

test.each<[string, object, object, string]>([
  ['an own text', {}, {}, '回复 编辑 转发 撤回 标注 设待办 置顶'],
  [
    'somebody else’s, marked and pinned',
    { userId: 8, tag: 1, todo: '0' },
    { topMsgId: 5 },
    '回复 转发 取消标注 设待办 取消置顶',
  ],
  ['an own list', { msg: { text: '<ul><li>一</li></ul>' } }, {}, '回复 转发 撤回 标注 设待办 置顶'],
  ['an approval', { userId: 8, msg: { approve_type: 'leave' } }, {}, '回复 标注 设待办 置顶'],
  ['a vote in a thread', { userId: 8, type: 'vote' }, { msgId: 3 }, '标注 设待办 置顶'],
  ['an own text while nobody may write', {}, { isMute: true }, '转发 撤回 标注 设待办 置顶'],
  ['one under way', { createTime: undefined }, {}, ''],
])('a held press on %s', (_what, message, place, offered) => {
  expect(labels(operationsOf(said(message), { userId: 7, msgId: 0, ...place }))).toBe(offered)
})

test.each([
  ['a text', {}, '<ul><li>一</li><li>二 &amp; 三</li></ul>', '一\n二 & 三'],
  ['Markdown', { type: 'md' }, '**一**\n二 & 三', '一\n二 & 三'],
])('of %s that is folded, a copy has all', (_what, kind, end, words) => {
  const body = document.createElement('div')
  body.className = 'text'
  const message = said({ msg: { ...kind, text: '好'.repeat(190_000) + end } })
  expect(copiesOf(message, body)).toEqual([
    { type: 'text', label: '复制', value: '好'.repeat(190_000) + words },
  ])
})

test.each<[string, Partial<DialogRecord>, boolean, string]>([
  ['a chat of two', { type: 'user', groupType: 'user' }, false, '搜索消息 创建群组 举报/反馈'],
  ['a bot', { type: 'user', bot: 1 }, false, '搜索消息'],
  ['a bot, for an administrator', { type: 'user', bot: 1 }, true, '搜索消息 修改资料'],
  [
    'an own group',
    { type: 'group', groupType: 'user', ownerId: 7 },
    false,
    '搜索消息 群组设置 举报/反馈 转让群主 解散群组',
  ],
  [
    'somebody else’s group',
    { type: 'group', groupType: 'user', ownerId: 8 },
    false,
    '搜索消息 举报/反馈 退出群组',
  ],
  [
    'an own department',
    { type: 'group', groupType: 'department', ownerId: 7 },
    false,
    '搜索消息 群组设置 举报/反馈',
  ],
])('the menu of %s', (_what, dialog, isAdmin, offered) => {
  expect(labels(commandsOf({ id: 1, ...dialog }, { userId: 7, isAdmin }))).toBe(offered)
})
