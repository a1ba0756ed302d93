import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { defineComponent, reactive } from 'vue'
import { useChoices } from './choices'
import type { Latest } from './latest'

async function open(form = { company: '', course: '', people: [] as string[] }) {
  const calls: { of: string; answer(options: string[]): Promise<unknown> }[] = []
  const ask = (of: string) =>
    new Promise<string[]>((resolve) =>
      calls.push({ of, answer: (options) => (resolve(options), flushPromises()) }),
    )
  const shown = reactive(form)
  let options!: Record<'company' | 'course' | 'people', Latest<string[]>>
  mount(
    defineComponent(() => {
      options = useChoices(shown, {
        company: () => ['甲', '乙'],
        course: () => ask(shown.company),
        people: () => ask(`${shown.company} ${shown.course}`),
      })
      return () => null
    }),
  )
  await flushPromises()
  return { form: shown, options, calls }
}

test('a choice empties all below it at once, and only its own options arrive', async () => {
  const { form, options, calls } = await open()
  expect(options.company.value).toEqual(['甲', '乙'])
  expect(calls).toEqual([])

  form.company = '甲'
  await flushPromises()
  form.company = '乙'
  await flushPromises()
  await calls[1]!.answer(['高处作业'])
  await calls[0]!.answer(['动火作业'])
  expect(options.course.value).toEqual(['高处作业'])

  form.course = '高处作业'
  form.people = ['王']
  form.company = '甲'
  expect(form).toEqual({ company: '甲', course: '', people: [] })
})

test('a record that is laid over the form stays whole, and its options are asked for', async () => {
  const { form, calls } = await open()
  const record = { company: '甲', course: '动火作业', people: ['李'] }
  Object.assign(form, record)
  expect(form).toEqual(record)
  await flushPromises()
  expect(calls.map(({ of }) => of)).toEqual(['甲', '甲 动火作业'])
})
