import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { defineComponent, reactive } from 'vue'
import { NoReply } from '@/platform/network'
import { pageKey, push, relaunch } from '@/platform/pages'
import { OpenPage } from '@/platform/pages/page'
import { useTable } from '@/platform/pages/stack'
import { inPage } from '@/platform/pages/testPage'
import { runStorage, storage } from '@/platform/storage'
import { unsentOf } from '@/session'
import { rememberLogin } from '@/session/person'
import { useDraft, useTyped, type DraftPlace } from './draft'
import { useSend, type Submit } from './submit'

const [actionSheet, mayLeave, toast] = vi.hoisted(() => [vi.fn(), vi.fn(), vi.fn()])
vi.mock('@/platform/feedback', async (original) => ({
  ...(await original<object>()),
  ...{ modal: vi.fn(async () => ({ confirmed: false })), toast, actionSheet, mayLeave },
}))
const [closePage, redirect] = vi.hoisted(() => [vi.fn(), vi.fn()])
vi.mock('@/platform/pages', async (original) => ({
  ...(await original<object>()),
  ...{ closePage, redirect },
}))

beforeEach(() => {
  localStorage.clear()
  // As after a restart of the app: nothing but what is stored is known.
  restart()
})
const restart = () => rememberLogin('ann')

interface Company {
  id?: string
  name: string
  photos: string[]
}

function open(
  begin: Company = { name: '', photos: [] },
  query = {},
  place?: DraftPlace,
  kind = {},
  page = inPage(query).page,
) {
  let form = begin
  let submit!: Submit<[]>
  let answer!: (failure?: unknown) => void
  const Form = defineComponent({
    setup() {
      form = useDraft(reactive(begin), place)
      const reply = () =>
        new Promise<void>((resolve, reject) => {
          answer = (failure) => (failure === undefined ? resolve() : reject(failure))
        })
      submit = useSend(reply, { seenIn: '我的企业', ...kind })
      return () => undefined
    },
  })
  const wrapper = mount(Form, { global: { provide: { [pageKey as symbol]: page } } })
  const close = () => {
    page.tell('unload')
    wrapper.unmount()
  }
  return { page, form, submit, answer: (failure?: unknown) => answer(failure), close }
}

test('what was typed outlives the app, but not the page, and gets into no other form', async () => {
  const { form } = open()
  form.name = '甲公司'
  form.photos.push('/licence.jpg')
  await flushPromises()

  expect(open(undefined, { id: '8' }).form.name).toBe('')
  const again = open()
  expect(again.form).toEqual({ name: '甲公司', photos: ['/licence.jpg'] })
  again.close()
  expect(open().form).toEqual({ name: '', photos: [] })
})

test('a text that stays is there for whoever returns, until it was sent', async () => {
  const at = (title: string) => open(undefined, { id: '7', title }, { stays: true, of: '7' })
  const first = at('塔吊')
  first.form.name = '大家辛苦 明天'
  await flushPromises()
  first.close()
  const again = at('塔吊（已改名）')
  expect(again.form.name).toBe('大家辛苦 明天')
  for (const left of ['大家辛苦 明天', '明天', '']) {
    const { form, submit, answer, close } = at('塔吊')
    const sent = submit.run()
    close()
    form.name = left
    answer()
    await sent
    expect(at('塔吊').form.name).toBe(left)
  }
})

test('what a form fills in by itself is kept with what somebody has written, and never alone', async () => {
  const at = () => {
    const { page, global } = inPage()
    let form = { words: '', place: '' }
    const setup = () => ((form = useDraft(reactive(form), { byItself: ['place'] })), () => null)
    mount({ setup }, { global })
    return { page, form }
  }
  for (const words of ['', '裂缝']) {
    const { page, form } = at()
    Object.assign(form, { words, place: '东门' })
    await flushPromises()
    expect(page.isFilled()).toBe(!!words)
    restart()
    expect(at().form).toEqual({ words, place: words && '东门' })
  }
})

test('nobody loses a filled form by a wrong tap', async () => {
  const { page, form } = open()
  expect(page.holdsBack()).toBe(false)
  form.name = '甲公司'
  for (const [confirmed, closed] of [
    [false, 0],
    [true, 1],
  ] as const) {
    mayLeave.mockResolvedValueOnce(confirmed)
    expect(page.holdsBack()).toBe(true)
    await flushPromises()
    expect(closePage).toHaveBeenCalledTimes(closed)
  }
})

test('what is written after a lost reply was looked into is a new text', async () => {
  const { page, form, submit, answer } = open()
  form.name = '甲公司'
  await flushPromises()
  const sent = submit.run()
  answer(new NoReply('timeout', true))
  await sent
  expect(page.holdsBack()).toBe(false)
  form.name = ''
  await flushPromises()
  form.name = '乙公司'
  mayLeave.mockResolvedValueOnce(false)
  expect(page.holdsBack()).toBe(true)
})

test('a form that the phone closes may have arrived only after its question was answered', async () => {
  actionSheet.mockReset()
  for (const isSure of [() => new Promise<boolean>(() => {}), undefined]) {
    const { form, submit } = open(undefined, {}, undefined, { isSure })
    form.name = '甲公司'
    await flushPromises()
    void submit.run()
    restart()
    expect(open().form.name).toBe('甲公司')
    expect(actionSheet).toHaveBeenCalledTimes(isSure ? 0 : 1)
    restart()
  }
})

test('the question goes with the page, which a submission closes when it arrives', async () => {
  const { page, form, close } = open()
  form.name = '甲公司'
  mayLeave.mockResolvedValueOnce(false)
  page.holdsBack()
  const end = mayLeave.mock.lastCall?.[0] as AbortSignal
  expect(end.aborted).toBe(false)
  close()
  expect(end.aborted).toBe(true)
})

test.each([
  ['closes', undefined, closePage],
  ['opens anew where the page is there for more', { part: 'moved' }, redirect],
])(
  'a form that is still on its way waits where it is opened again, and %s when it has arrived',
  async (_how, place, goOn) => {
    const first = open(undefined, {}, place)
    first.form.name = '甲公司'
    await flushPromises()
    const sent = first.submit.run()
    first.close()
    useTable([{ path: first.page.route, meta: {} }])
    const again = open(undefined, {}, place, {}, relaunch(`/${first.page.route}`))
    push(`/${first.page.route}`)
    expect([again.form.name, again.submit.busy, await again.submit.run()]).toEqual(['甲公司', true, false])
    goOn.mockClear()
    first.answer()
    await sent
    await flushPromises()
    expect(again.submit.busy).toBe(false)
    again.page.tell('show')
    expect(goOn).toHaveBeenCalledTimes(1)
    expect(open(undefined, {}, place).form.name).toBe('')
  },
)

test('what was changed is laid over what a colleague has made of the rest meanwhile', async () => {
  const record = { id: '7', name: '甲公司', photos: ['/old.jpg'] }
  open({ ...record }, {}, { of: '7' }).form.name = '甲公司（新）'
  await flushPromises()
  restart()
  const { form } = open({ ...record, photos: ['/new.jpg'] }, {}, { of: '7' })
  expect(form).toEqual({ id: '7', name: '甲公司（新）', photos: ['/new.jpg'] })
})

describe('while a new one is on its way, the next one can be written', () => {
  const begin = (page?: OpenPage) => open(undefined, {}, { another: true }, {}, page)
  async function send(name: string) {
    const { form, submit, answer, close } = begin()
    form.name = name
    await flushPromises()
    const sent = submit.run()
    close()
    return async (failure?: unknown) => {
      answer(failure)
      await sent
    }
  }

  test('and each comes to its own end', async () => {
    const answers = []
    for (const name of ['甲公司', '乙公司', '丙公司']) answers.push(await send(name))
    const next = begin()
    expect([next.form.name, next.submit.busy]).toEqual(['', false])
    next.form.name = '丁公司'
    await answers[2]!()
    await answers[1]!('名称已存在')
    await answers[0]!()
    await flushPromises()
    expect(next.form.name).toBe('丁公司')
    next.close()
    // The refused one waits, and nothing else does.
    const refused = begin()
    expect(refused.form.name).toBe('乙公司')
    refused.close()
    expect(begin().form.name).toBe('')
  })

  test('and the question about lost ones can be put off: then there is a new one at once', async () => {
    const answers = [await send('甲公司'), await send('乙公司')]
    for (const answer of answers) await answer(new NoReply('timeout', true))
    const putOff = 2
    actionSheet.mockReset().mockResolvedValueOnce(putOff)
    const { page } = inPage()
    redirect.mockReturnValueOnce(page)
    expect(begin().form.name).not.toBe('')
    await flushPromises()
    const next = begin(page)
    expect(next.form.name).toBe('')
    next.close()
    restart()
    expect(begin().form.name).not.toBe('')
    expect(actionSheet.mock.calls.map(([{ title }]) => title.includes('我的企业'))).toEqual([true, true])
  })

  test('and a page that comes back after a restart has its own, whatever waits beside it', async () => {
    const answer = await send('甲公司')
    const [written, empty] = [begin(), begin()]
    written.form.name = '乙公司'
    await flushPromises()
    await answer('名称已存在')
    restart()
    const again = ({ page }: { page: OpenPage }) =>
      begin(new OpenPage(page.row, page.queryText, undefined, page.id))
    const forms = [again(written), again(empty), begin()]
    expect(forms.map(({ form }) => form.name)).toEqual(['乙公司', '', '甲公司'])
  })

  test.each(['', ' #1767225600000'])(
    'and what an earlier version of the app kept is found: "%s"',
    (place) => {
      unsentOf(`pages/test? in ${place}`).data = { '': { form: { name: '甲公司' } } }
      restart()
      expect(begin().form.name).toBe('甲公司')
    },
  )
})

test('what must not lie in the lasting storage never does, whoever in its page writes first', () => {
  const { page, global } = inPage()
  const setup = () => (
    useTyped(reactive({ key: '' }), { part: 'key' }),
    useDraft(reactive({ idCard: '' }), { store: runStorage })
  )
  expect(() => mount({ setup, render: () => null }, { global })).toThrow(page.route)
})

test('whoever comes back after a lost reply to a form that nobody filled in begins anew', async () => {
  const { submit, answer, close } = open()
  const sent = submit.run()
  answer(new NoReply('timeout', true))
  await sent
  close()
  actionSheet.mockReset()
  const again = open()
  void again.submit.run()
  await flushPromises()
  expect([again.submit.busy, actionSheet.mock.calls.length]).toEqual([true, 0])
})

test('after a lost reply nothing is sent again before the person has said that it did not arrive', async () => {
  const { form, submit, answer } = open()
  form.name = '甲公司'
  await flushPromises()
  const sent = submit.run()
  answer(new NoReply('timeout', true))
  await sent
  for (const [answered, isSent] of [
    [undefined, false],
    [0, false],
    [undefined, true],
  ] as const) {
    actionSheet.mockReset().mockResolvedValueOnce(answered)
    void submit.run()
    await flushPromises()
    expect([submit.busy, actionSheet.mock.calls.length]).toEqual([isSent, isSent ? 0 : 1])
  }
})

test('each project has its own form, unless it is about something else', async () => {
  const at = (projectId: string, place?: DraftPlace) => {
    storage.set('defaultProject', { projectId })
    return open(undefined, {}, place).form
  }
  at('1').name = '甲公司'
  at('1', { of: 'company' }).name = '乙公司'
  await flushPromises()
  restart()
  expect([at('2').name, at('1').name, at('2', { of: 'company' }).name]).toEqual(['', '甲公司', '乙公司'])
})

test.each([
  ['the same turn: nothing arrived', '1', '', '已整改', 0],
  ['the next turn: it arrived', '2', '', '', 0],
  ['the next turn: it arrived, but not what was added since', '2', '，请查看', '', 1],
])('a lost reply needs no question in %s', async (_when, round, added, name, told) => {
  const { form, submit, answer, close } = open(undefined, {}, { round: '1' }, { isDone: async () => false })
  form.name = '已整改'
  await flushPromises()
  const sent = submit.run()
  answer(new NoReply('timeout', true))
  await sent
  form.name += added
  await flushPromises()
  close()
  for (const said of [actionSheet, toast]) said.mockClear()
  expect(open(undefined, {}, { round }).form.name).toBe(name)
  expect([actionSheet, toast].map((said) => said.mock.calls.length)).toEqual([0, told])
})
