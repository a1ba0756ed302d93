import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick, reactive, shallowRef, type ComputedRef } from 'vue'
import { changesOver, laidOver } from '@/functions/lists'
import { modal, toast } from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import { storage } from '@/platform/storage'
import { useSheetDraft } from './sheetDraft'
import { useSend, type Submit } from './submit'

vi.mock('@/platform/feedback', async (load) => ({
  ...(await load<object>()),
  ...{ modal: vi.fn(async () => ({ confirmed: false })), toast: vi.fn() },
}))
enableAutoUnmount(afterEach)
beforeEach(() => {
  localStorage.clear()
  storage.set('tocken', 'ann')
  vi.clearAllMocks()
})

/** A sheet whose record may still have to load. */
function open(
  record = shallowRef<{ name: string; days: number } | undefined>({ name: '周报', days: 7 }),
  kind = {},
) {
  const form = reactive({ name: '周报', days: 7 })
  let answer!: (failure?: unknown) => void
  let save!: Submit<[]>
  let isFilled!: ComputedRef<boolean>
  const setup = () => {
    const reply = () =>
      new Promise<void>((resolve, reject) => {
        answer = (failure) => (failure === undefined ? resolve() : reject(failure))
      })
    const sheet = useSheetDraft({ name: 'push 7', form: () => form, start: () => record.value })
    isFilled = sheet.isFilled
    save = useSend(reply, { letter: sheet.letter, ...kind })
  }
  const sheet = mount({ setup, render: () => null })
  return {
    form,
    save,
    isFilled,
    answer: (failure?: unknown) => answer(failure),
    close: () => sheet.unmount(),
  }
}

test.each([
  ['was refused after that', '名称已存在', '东区周报'],
  ['got no answer after that', new NoReply('timeout', true), '东区周报'],
  ['was saved after that', undefined, '周报'],
])('a sheet that was left on its way and %s', async (_how, failure, kept) => {
  const { form, save, answer, close } = open()
  form.name = '东区周报'
  const done = save.run()
  close()
  answer(failure)
  await done
  expect(open().form.name).toBe(kept)
  if (failure === '名称已存在') expect(vi.mocked(modal).mock.lastCall?.[0].content).toContain('内容还在')
})

test('after a lost reply a sheet can be left to look, and what nobody has sent goes with it', async () => {
  const { form, save, isFilled, answer, close } = open()
  form.name = '东区周报'
  expect(isFilled.value).toBe(true)
  const done = save.run()
  answer(new NoReply('timeout', true))
  await done
  expect(isFilled.value).toBe(false)
  close()

  const record = shallowRef<{ name: string; days: number }>()
  const again = open(record)
  again.close()
  const loaded = open(record)
  loaded.form.days = 1
  record.value = { name: '周报', days: 1 }
  await nextTick()
  expect(loaded.form).toEqual({ name: '东区周报', days: 1 })
  loaded.close()
  expect(open().form.name).toBe('周报')
  expect(toast).not.toHaveBeenCalled()
})

test('what may be saved twice is tried again: nobody leaves it by a wrong tap', async () => {
  const { form, save, isFilled, answer } = open(undefined, { harmless: true })
  form.name = '东区周报'
  const done = save.run()
  answer(new NoReply('timeout', true))
  await done
  expect(isFilled.value).toBe(true)
})

test('what is filled in is there again after the phone has closed the app', async () => {
  open().form.name = '东区周报'
  await nextTick()
  const again = open()
  expect(again.form.name).toBe('东区周报')
  again.form.name = '周报'
  await nextTick()
  expect(open().form.name).toBe('周报')
})

test('who is told what is missing still has the rest after the phone has closed the app', async () => {
  const { form, save, answer } = open()
  form.name = '东区周报'
  const done = save.run()
  answer()
  await done
  await nextTick()
  expect(open().form.name).toBe('东区周报')
})

test('a sheet that is still being saved waits where it is opened again, and shows then what was saved', async () => {
  const { form, save, answer, close } = open()
  form.name = '东区周报'
  await nextTick()
  const done = save.run()
  close()
  const again = open()
  expect([again.form.name, again.save.busy, await again.save.run()]).toEqual(['东区周报', true, false])
  answer()
  await done
  await nextTick()
  expect([again.form.name, again.save.busy, again.isFilled.value]).toEqual(['东区周报', false, false])
})

/** A sheet about a task that colleagues change, too; `stored` is what the server has. */
function openTask(stored: { name: string; helpers: number[] }) {
  const form = reactive({ name: '', helpers: [] as number[] })
  const shown = shallowRef(stored)
  let sheet!: ReturnType<typeof useSheetDraft<typeof form>>
  const setup = () => {
    sheet = useSheetDraft({ name: 'task 5', form: () => form, start: () => shown.value, lay: laidTask })
  }
  mount({ setup, render: () => null })
  return { form, shown, toSend: sheet.toSend }
}
const laidTask = <T extends { helpers: number[] }>(mine: T, before: T, now: T) => ({
  ...changesOver(mine, before, now),
  helpers: laidOver(mine.helpers, before.helpers, now.helpers),
})

test('whom a colleague adds after the phone has closed the app stays, and so does one’s own choice', async () => {
  openTask({ name: '支模', helpers: [1, 2] }).form.helpers = [1, 3]
  await nextTick()
  const { form, toSend } = openTask({ name: '支模', helpers: [1, 2, 4] })
  expect(form.helpers).toEqual([1, 4, 3])
  expect(toSend({ name: '拆模', helpers: [2, 4, 5] })).toEqual({ name: '拆模', helpers: [4, 5, 3] })
})

test('what nobody has changed here follows the server at each try, and what has arrived can be taken back', () => {
  const { form, shown, toSend } = openTask({ name: '支模', helpers: [1] })
  form.name = '五层支模'
  expect(toSend({ name: '支模', helpers: [1] })).toEqual({ name: '五层支模', helpers: [1] })
  shown.value = { name: '支模', helpers: [1, 2] }
  expect(form).toEqual({ name: '五层支模', helpers: [1, 2] })
  expect(toSend({ name: '支模', helpers: [2] })).toEqual({ name: '五层支模', helpers: [2] })
  // Its reply got lost.
  form.name = '支模'
  expect(toSend({ name: '五层支模', helpers: [2, 6] })).toEqual({ name: '支模', helpers: [2, 6] })
})
