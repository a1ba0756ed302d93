import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import '@/store/modules/plan/actions'
import { savePlan } from '@/store/modules/plan/plans/cache'
import { saveTask } from '@/store/modules/plan/tasks/cache'
import { held, planServer } from '@/store/modules/plan/testServer'
import { provideBoard, useBoard, type Board } from '../board'
import GanttView from './GanttView.vue'
import type { Span } from './geometry'
import PlanGantt from './PlanGantt.vue'

const day = (date: number): Span => ({
  start: new Date(2026, 4, date, 8).getTime(),
  end: new Date(2026, 4, date, 18).getTime(),
})
const times = (date: number) => ({
  startTime: `2026-05-0${date} 08:00:00`,
  endTime: `2026-05-0${date} 18:00:00`,
})

test('a bar that is moved again while it is saved stays there, and is saved next', async () => {
  const first = held({ id: 5, planId: 1, ...times(2) })
  const calls = planServer({ 'plan/task/edit': () => first.answer })
  savePlan({ id: 1 })
  saveTask({ id: 5, planId: 1, name: '支模', ...times(1) })
  const { global } = inPage()
  let board!: Board
  const Page = {
    components: { PlanGantt },
    setup: () => void provideBoard((board = useBoard(1))),
    template: '<PlanGantt />',
  }
  const wrapper = mount(Page, { global: { ...global, plugins: [createPinia()], stubs: { GanttView: true } } })
  const move = (date: number) => wrapper.getComponent(GanttView).vm.$emit('change', { id: 5 }, day(date))
  const save = () => wrapper.findAll('button').at(-1)!.trigger('click')

  const sent = () => calls.filter(([call]) => call === 'plan/task/edit').map(([, { times }]) => times)

  move(2)
  await flushPromises()
  await save()
  await vi.waitFor(() => expect(sent()).toEqual([['2026-05-02 08:00', '2026-05-02 18:00']]))
  move(3)
  first.release()
  await flushPromises()
  expect(board.moved).toEqual({ 5: day(3) })

  await save()
  await vi.waitFor(() => expect(board.moved).toEqual({}))
  expect(sent()[1]).toEqual(['2026-05-03 08:00', '2026-05-03 18:00'])
})
