/*
 * Mounts the post page with its API calls mocked and works it as a reader does, by tapping buttons
 * and filling the textarea. The tests then check both what is shown and what the server was asked.
 * `beforeEach` gives the replies each test starts from; a test that needs others sets them before
 * the step that asks for them. `open` mounts the page, lets the first requests finish and hands
 * out helpers that wait again after each tap.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { forgetUnsent } from '@/session'
import { commentList, commentReplyList, CommentSave, type CommentForm } from '@/utils/api/comments'
import { PageInfo, type CommunityPost } from '@/utils/api/posts'
import PostDetail from './PostDetail.vue'

vi.mock('@/utils/api/comments')
vi.mock('@/utils/api/posts')
// The answers here and below are plain functions, not `vi.fn`, so the reset before each test
// leaves them as they are.
vi.mock('@/session', async (load) => ({ ...(await load<object>()), $checkLogin: () => true }))
vi.mock('@/components/frame/NoticeCard/verified', () => ({
  isVerified: () => true,
  whenVerified: (act: () => unknown) => act(),
}))

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
const said = (id: string, more = {}) => ({
  ...{
    id,
    userId: `u${id}`,
    name: `用户${id}`,
    avater: '',
    content: `说${id}`,
    createTime: '2026-05-01 08:00:00',
  },
  ...{ likeCount: 0, isLike: 0 as const, replyCount: 0, ...more },
})

beforeEach(() => {
  forgetUnsent('pages/test')
  // This takes away implementations as well as recorded calls, so the replies have to be set after
  // it.
  vi.resetAllMocks()
  const post = {
    id: '9',
    userId: '1',
    name: '周',
    content: '帖子',
    picUrl: '[]',
    commentCount: 2,
    likeCount: 0,
  }
  vi.mocked(PageInfo).mockResolvedValue(reply(post as unknown as CommunityPost))
  vi.mocked(commentList).mockResolvedValue(
    reply({ record: [said('1', { replyCount: 12 }), said('2')], total: 2 }),
  )
  // Whatever is sent comes back with the id 70. The test about an answer standing once relies on
  // it.
  vi.mocked(CommentSave).mockImplementation(async ({ content }: CommentForm) =>
    reply({
      id: '70',
      content,
      fromId: '3',
      fromUserName: '我',
      fromUserAvater: '',
      toId: '',
      toUserName: '',
    }),
  )
})

async function open() {
  const { page, global } = inPage({ id: '9' })
  page.visible = true
  const detail = mount(PostDetail, { global })
  await flushPromises()
  // `at` picks among the buttons that contain the text, the first by default. A button that isn't
  // there is passed over in silence, so a wrong label shows only in what is expected later.
  const tap = async (text: string, at = 0) => {
    await detail
      .findAll('button')
      .filter((one) => one.text().includes(text))
      [at]?.trigger('click')
    await flushPromises()
  }
  const write = async (text: string) => {
    await detail.get('textarea').setValue(text)
    await tap('发送')
  }
  return {
    page,
    detail,
    tap,
    write,
    replies: () => detail.findAll('.reply').map((one) => one.get('.content').text()),
  }
}

test('answers come five at a time, and fold without being asked for again', async () => {
  const all = Array.from({ length: 12 }, (_, at) => said(`a${at}`, { toName: '用户1' }))
  // Pages count from one: with five to a page, the third is `slice(10, 15)` and holds the last two
  // of the twelve.
  vi.mocked(commentReplyList).mockImplementation(async ({ pageNum, pageSize }) =>
    reply({ record: all.slice((pageNum - 1) * pageSize, pageNum * pageSize), total: 12 }),
  )
  const { tap, replies } = await open()
  const counts = []
  for (const text of ['—共12条评论', '—显示更多', '—显示更多', '—收起', '—共12条评论']) {
    await tap(text)
    counts.push(replies().length)
  }
  // Three requests bring 5, 5 and 2 answers. Folding hides them all, and the fifth tap shows the
  // twelve from what was already loaded, hence three calls for five taps.
  expect(counts).toEqual([5, 10, 12, 0, 12])
  expect(commentReplyList).toHaveBeenCalledTimes(3)
})

test('an answer that was sent stands once when the others come', async () => {
  const { tap, write, replies } = await open()
  await tap('回复')
  await write('收到')
  // An answer names the comment and its author and goes with status 0; a comment on the post
  // leaves both empty and goes with 1.
  expect(CommentSave).toHaveBeenLastCalledWith({
    ...{ content: '收到', postId: '9', parentId: '1', toUserId: 'u1', status: '0' },
  })
  expect(replies()).toHaveLength(1)
  // The answer just sent comes again under its id 70, next to a new one: two have to stand there,
  // not three.
  vi.mocked(commentReplyList).mockResolvedValue(reply({ record: [said('a1'), said('70')], total: 13 }))
  await tap('—显示更多')
  expect(replies()).toHaveLength(2)
})

test('whoever drops an answer before a word of it comments on the post', async () => {
  const { detail, tap, write } = await open()
  await tap('回复')
  // Leaving the field while it is still empty gives up the answer to comment 1.
  await detail.get('textarea').trigger('blur')
  await write('大家辛苦')
  expect(CommentSave).toHaveBeenLastCalledWith({
    ...{ content: '大家辛苦', postId: '9', parentId: '', toUserId: '', status: '1' },
  })
  expect(detail.findAll('article')[0]?.text()).toContain('大家辛苦')
})

test('a comment that was sent before the others came stays, and so do the next words', async () => {
  let come = () => {}
  // The list stays on its way until `come` is called, so the comment is sent first. This must be
  // set before `open`, which already asks for the list.
  vi.mocked(commentList).mockReturnValue(
    new Promise((resolve) => (come = () => resolve(reply({ record: [said('1')], total: 1 })))),
  )
  const { detail, write } = await open()
  const saved = vi.mocked(CommentSave).getMockImplementation()!
  // Typing goes on while the words are being saved: the field then holds `大家辛苦，下一句`, and only what
  // was sent may go from it. The default reply is kept in `saved`, since this replaces it.
  vi.mocked(CommentSave).mockImplementation(async (form) => {
    await detail.get('textarea').setValue(`${form.content}，下一句`)
    return saved(form)
  })
  await write('大家辛苦')
  come()
  await flushPromises()
  expect(detail.findAll('article').map((one) => one.get('.content').text())).toEqual(['大家辛苦', '说1'])
  expect(detail.get('textarea').element.value).toBe('，下一句')
})

test('what others have said meanwhile comes with its number, and own words ask for nothing', async () => {
  const { page, write } = await open()
  const now = (commentCount: number) =>
    vi.mocked(PageInfo).mockResolvedValue(reply({ id: '9', commentCount } as unknown as CommunityPost))
  // Each pair is the post's number of comments and the calls for the list so far. Two is what the
  // page opened with, so nothing more is asked; four asks once, and four again doesn't.
  for (const [count, asked] of [
    [2, 1],
    [4, 2],
    [4, 2],
  ] as const) {
    now(count)
    page.tell('show')
    await flushPromises()
    expect(commentList).toHaveBeenCalledTimes(asked)
  }
  // Five is the four already known and the comment sent here, so it must not bring a third call.
  now(5)
  await write('大家辛苦')
  expect(commentList).toHaveBeenCalledTimes(2)
})
