import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { arrive, letterOf } from '@/composables/letters'
import { removeAllFiles } from '@/platform/files'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { useFormDraft } from './draft'
import type { OpenForm } from './form'

beforeEach(() => {
  localStorage.clear()
  storage.set('tocken', 'ann')
})

function open() {
  let draft!: ReturnType<typeof useFormDraft>
  const page = { setup: () => void (draft = useFormDraft(true)), render: () => null }
  mount(page, { global: inPage({ id: '7' }).global })
  return draft
}

test('the words of a form are kept apart from the pictures between them, which may get lost alone', async () => {
  const picture = `data:image/png;base64,${'iVBORw0K'.repeat(500)}`
  const text = (picture: string) => `<p>三层楼板</p>${picture}<p>有裂缝</p>`
  const values = { text: text(`<img alt="图像" src="${picture}">`) }
  let change = () => {}
  const form = {
    typed: () => ['text'],
    left: () => ({ form: values }),
    onChange: (listener: () => void) => (change = listener),
  }
  open().follow(form as unknown as OpenForm)
  change()
  const stored = () =>
    storage
      .keys()
      .map((key) => localStorage.getItem(key))
      .join()
  await vi.waitFor(() => expect(stored()).toContain('picture:_doc/'))
  expect(stored()).toContain('三层楼板')
  expect(stored().length).toBeLessThan(500)

  expect((await open().typed)?.form).toEqual(values)
  await removeAllFiles()
  expect((await open().typed)?.form).toEqual({ text: text('') })
})

test("the last word before a form is left goes along, and what changes after its arrival is nobody's next one", () => {
  vi.useFakeTimers()
  let change = () => {}
  const form = {
    typed: () => ['text'],
    left: () => ({ form: { text: '三层楼板' } }),
    onChange: (listener: () => void) => (change = listener),
  }
  const { page, global } = inPage({ id: '8' })
  const setup = () => useFormDraft(true).follow(form as unknown as OpenForm)
  const shown = mount({ setup, render: () => null }, { global })
  change()
  const letter = letterOf(page)
  letter.isOnItsWay = true
  shown.unmount()
  expect(JSON.stringify(letter.data)).toContain('三层楼板')

  arrive(letter)
  change()
  vi.advanceTimersByTime(1000)
  expect(letter.data).toBeUndefined()
  vi.useRealTimers()
})
