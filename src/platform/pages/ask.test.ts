import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { useAsk } from './ask'
import { pageKey } from './hooks'
import {
  answer,
  back,
  openAgain,
  redirect,
  relaunch,
  stack,
  topPage,
  useTable,
  type PageTrace,
} from './stack'

const got = vi.fn()
const isLoaded = ref(true)

/** A field with a picker; two of them stand in one form. */
const Field = defineComponent({
  props: { name: { type: String, required: true } },
  setup({ name }) {
    const pick = useAsk('/people', (person: string, at: number) => got(name, person, at), {
      place: () => name,
      ready: () => isLoaded.value,
    })
    return () => h('button', { onClick: () => pick({ title: name }, 2) })
  },
})
const openForm = () =>
  mount(() => ['owner', 'helper'].map((name) => h(Field, { name })), {
    global: { provide: { [pageKey as symbol]: topPage() } },
  })

beforeEach(() => {
  isLoaded.value = true
  useTable(['form', 'people', 'crews'].map((path) => ({ path, meta: {} })))
  relaunch('/form')
})

/** The phone closes the app; it opens again with what was kept. */
const restart = () =>
  openAgain(
    JSON.parse(
      JSON.stringify(stack.value.map(({ route, queryText, asked }) => [route, queryText, asked])),
    ) as PageTrace[],
  )

test('an answer reaches who asked, also through a page that took the place of the asked one', async () => {
  const [, helper] = openForm().findAll('button')
  await helper!.trigger('click')
  back()
  await helper!.trigger('click')
  redirect('/crews')
  answer(topPage()!, '陈铁柱')
  expect(topPage()?.route).toBe('form')
  expect(got.mock.calls).toEqual([['helper', '陈铁柱', 2]])
})

test('after the phone has closed the app, the same field gets the answer once its form has loaded', async () => {
  const form = openForm()
  await form.findAll('button')[1]!.trigger('click')
  form.unmount()
  restart()
  answer(topPage()!, '陈铁柱')
  isLoaded.value = false
  openForm()
  expect(got).not.toHaveBeenCalled()
  isLoaded.value = true
  await nextTick()
  expect(got.mock.calls).toEqual([['helper', '陈铁柱', 2]])
  openForm()
  expect(got).toHaveBeenCalledOnce()
})
