import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { pickFromTree } from '@/components/form/TreePicker/open'
import type { TreeNode, TreePath } from '@/components/list/Tree/tree'
import * as directories from '@/utils/api/directories'
import type { FormField } from '@/utils/api/formConf'
import { getPopSelect } from '@/utils/api/forms'
import { componentOf, loadKinds, type Mode } from './kinds'

vi.mock('@/components/form/TreePicker/open')
vi.mock('@/utils/api/directories')
vi.mock('@/utils/api/forms')

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
beforeEach(() => {
  setActivePinia(createPinia())
  vi.resetAllMocks()
})

const all =
  `input textarea inputNumber switch radio checkbox select cascader treeSelect colorPicker rate slider datePicker
  timePicker uploadFile uploadImg sign signature location editor organizeSelect depSelect posSelect userSelect usersSelect
  roleSelect groupSelect areaSelect autoComplete relationForm relationFormAttr popupSelect popupTableSelect popupAttr
  calculate dateCalculate barcode qrcode ShowText createUser createTime currOrganize currDept currPosition billRule
  modifyUser modifyTime text groupTitle divider link button alert`.split(/\s+/)
const modes = ['form', 'cell', 'search', 'detail', 'list'] as const
beforeAll(() => loadKinds(all, ...modes))

function draw(qvKey: string, modelValue: unknown, settings: Partial<FormField> = {}, mode: Mode = 'form') {
  const field = { __config__: { qvKey, label: '字段' }, ...settings }
  const component = componentOf(field, mode)
  const around = { values: {}, row: {}, parametersOf: () => [] }
  return component && mount(component, { props: { field, mode, around, modelValue } as object })
}
const told = (own: ReturnType<typeof draw>) => own?.emitted('update:modelValue')

test.each(all)('%s can be drawn wherever it stands, also without a value', async (qvKey) => {
  expect(draw(qvKey, undefined)).toBeDefined()
  for (const mode of modes)
    for (const nothing of [undefined, null, '']) draw(qvKey, nothing, {}, mode)?.unmount()
  await flushPromises()
})

const options = [
  { id: 1, fullName: '钢筋' },
  { id: 2, fullName: '模板' },
]

test('choices are known by their text, and keep the value of their option', async () => {
  const boxes = draw('checkbox', ['2'], { options })
  expect(boxes?.get('[aria-checked=true]').text()).toBe('模板')
  await boxes?.findAll('button')[0]?.trigger('click')
  expect(told(boxes)).toEqual([[[1, 2], options]])
})

test('a number counts while it is typed, and its point stays', async () => {
  const own = draw('inputNumber', undefined, { precision: 2 })
  const box = own!.get('input')
  await box.trigger('focus')
  for (const text of ['1', '12', '12.', '12.5']) {
    await box.setValue(text)
    await own!.setProps({ modelValue: told(own)?.at(-1)?.[0] } as object)
    expect(box.element.value).toBe(text)
  }
  await box.trigger('blur')
  expect(told(own)?.map(([value]) => value)).toEqual([1, 12, '12.5', '12.50'])
})

test('a number shows what the record holds, though a sum is beyond its bounds or it is 0', () => {
  expect(draw('inputNumber', 3374.97, { max: 1000 })?.get('input').element.value).toBe('3374.97')
  expect(draw('inputNumber', 3374.97, { max: 1000 }, 'detail')?.text()).toBe('3374.97')
  expect(draw('slider', 0, { min: -20 })?.get('output').text()).toBe('0')
})

test.each<[qvKey: string, value: unknown, settings: Partial<FormField>, shows: (own: VueWrapper) => unknown]>(
  [
    ['input', '浇筑顺利，无异常', { maxlength: 4 }, (own) => own.get('input').element.value],
    ['input', 42, {}, (own) => Number(own.get('input').element.value)],
    ['textarea', '浇筑顺利，无异常', { maxlength: 4 }, (own) => own.get('textarea').element.value],
    ['slider', 33, { step: 5, max: 20 }, (own) => Number(own.get('output').text())],
    ['rate', 7, { count: 5 }, (own) => own.findAll('.van-rate__icon--full').length],
    ['rate', 2.5, {}, (own) => own.findAll('.van-rate__icon--full').length - 0.5],
  ],
)('%s leaves %s as it was filled in, whatever its design says by now', (qvKey, value, settings, shows) => {
  const own = draw(qvKey, value, settings)!
  expect([shows(own as VueWrapper), told(own)]).toEqual([value, undefined])
})

test.each(['cascader', 'treeSelect'])('%s opens once its options are there', async (qvKey) => {
  const own = draw(qvKey, ['2'], { loading: true, options: [] })
  const box = own!.get('button')
  expect([box.text(), box.element.disabled]).toEqual(['加载中...', true])
  await own!.setProps({ field: { __config__: { qvKey }, options } } as object)
  expect([box.text(), box.element.disabled]).toEqual(['模板', false])
})

/** Answers the tree that opens with what `pick` makes of its choice so far. */
const choosing = (pick: (chosen: readonly TreeNode[]) => readonly TreeNode[] | undefined) =>
  vi.mocked(pickFromTree).mockImplementation(async ({ chosen = [] }) => pick(chosen) as never)

test.each([
  ['one', false, ['d7', 'gone'].slice(0, 1), 'd7'],
  ['several, one of which the server no longer knows', true, ['d7', 'gone'], ['d7', 'gone']],
])('departments stay as they are when nothing is changed: %s', async (_case, multiple, ids, kept) => {
  vi.mocked(directories.selectedList).mockResolvedValue(reply({ list: [{ id: 'd7', fullName: '木工班' }] }))
  choosing((chosen) => chosen)
  const own = draw('depSelect', multiple ? ids : ids[0], { multiple })
  await flushPromises()
  expect(own?.text()).toContain('木工班')
  await own?.get('button').trigger('click')
  await flushPromises()
  expect(told(own)).toEqual([[kept, kept]])
})

test('the people in all rows of a table are named by one call', async () => {
  const list = ['1', '2'].map((id) => ({ id, fullName: `工友${id}` }))
  vi.mocked(directories.getUserInfoList).mockResolvedValue(reply({ list }))
  const rows = ['1', '2', '1'].map((id) => draw('userSelect', id, {}, 'cell'))
  await flushPromises()
  expect(rows.map((row) => row?.text())).toEqual(['工友1', '工友2', '工友1'])
  expect(vi.mocked(directories.getUserInfoList).mock.calls).toEqual([[['1', '2']]])
})

test('nobody can take away by mistake what a server did not name', async () => {
  vi.mocked(directories.getUserInfoList).mockRejectedValue('网络不给力')
  const own = draw('userSelect', ['1', '2'], { multiple: true })
  await flushPromises()
  expect(own?.text()).toBe('已选2项')
  await own?.get('button').trigger('click')
  await flushPromises()
  expect(told(own)).toBeUndefined()
})

test('an area without any below it can be chosen, and others only at their level', async () => {
  vi.mocked(directories.getProvinceSelector).mockResolvedValue(reply({ list: [] }))
  let can: ((path: TreePath) => boolean) | undefined
  vi.mocked(pickFromTree).mockImplementation(async (choice) => void (can = choice.can as typeof can))
  const own = draw('areaSelect', '', { level: 1 })
  await flushPromises()
  await own?.get('button').trigger('click')
  await flushPromises()
  const node = (id: string, children?: TreeNode[]) => ({ id, title: id, children })
  expect([[node('省')], [node('省', [])], [node('省'), node('市')]].map((path) => can?.(path))).toEqual([
    false,
    true,
    true,
  ])
})

test('scripts get the way to an area in a list, also to a single one', async () => {
  vi.mocked(directories.getProvinceSelectorInfoList).mockResolvedValue(reply([['浙江省', '杭州市']]))
  choosing((chosen) => chosen)
  const own = draw('areaSelect', ['33', '3301'])
  await flushPromises()
  expect(own?.text()).toBe('浙江省/杭州市')
  await own?.get('button').trigger('click')
  await flushPromises()
  const way = [
    { id: '33', fullName: '浙江省' },
    { id: '3301', fullName: '杭州市' },
  ]
  expect(told(own)).toEqual([[['33', '3301'], [way]]])
})

test('suggestions come once the typing pauses, each once', async () => {
  vi.useFakeTimers()
  const list = ['北侧堆场', '南侧堆场', '北侧堆场'].map((name) => ({ name }))
  vi.mocked(getPopSelect).mockResolvedValue(reply({ list }))
  const own = draw('autoComplete', '', { interfaceId: 'yards', relationField: 'name' })
  const box = own!.get('input')
  for (const text of ['堆', '堆场']) await box.setValue(text)
  expect(told(own)).toEqual([['堆'], ['堆场']])
  await vi.advanceTimersByTimeAsync(300)
  expect(getPopSelect).toHaveBeenCalledTimes(1)
  await box.trigger('focus')
  expect(own?.findAll('[role=option]').map((option) => option.text())).toEqual(['北侧堆场', '南侧堆场'])
  vi.useRealTimers()
})

test('nodes of one name and id are different ways through a tree, and what left the tree stays chosen', async () => {
  const part = (id: string) => ({ id, fullName: id, children: [{ id: 'x', fullName: '跨中' }] })
  vi.mocked(pickFromTree).mockImplementation(async ({ nodes, chosen = [] }) => {
    const leaves = (nodes as TreeNode[]).flatMap(({ children = [] }) => children)
    return [...chosen, ...leaves] as never
  })
  const own = draw('cascader', [['旧', 'y']], { multiple: true, options: [part('梁'), part('板')] })
  expect(own?.text()).toBe('旧/y')
  await own?.get('button').trigger('click')
  await flushPromises()
  expect(told(own)?.[0]?.[0]).toEqual([
    ['旧', 'y'],
    ['梁', 'x'],
    ['板', 'x'],
  ])
})
