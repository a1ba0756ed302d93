/*
 * Mounts the time line of a plan with a stubbed chart, moves a bar through the chart's event and
 * saves with the page's button. The tests then compare the unsaved moves on the board with the
 * edits that reached the fake server. Both concern a change that comes in between: a second move
 * during a save, and a colleague's new dates.
 */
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
/**
 * Takes days of one digit only, because of the fixed 0 before it.
 */
const times = (date: number) => ({
  startTime: `2026-05-0${date} 08:00:00`,
  endTime: `2026-05-0${date} 18:00:00`,
})

/** The time line of a plan with one task, which takes place on the first day. */
function open() {
  savePlan({ id: 1 })
  saveTask({ id: 5, planId: 1, name: '支模', ...times(1) })
  const { global } = inPage()
  let board!: Board
  const Page = {
    components: { PlanGantt },
    // The board has to be provided during setup for the components below to inject it; the test
    // keeps the same object to read `moved`.
    setup: () => void provideBoard((board = useBoard(1))),
    template: '<PlanGantt />',
  }
  const wrapper = mount(Page, { global: { ...global, plugins: [createPinia()], stubs: { GanttView: true } } })
  const move = async (date: number) => {
    // The stub draws nothing, so the event stands in for a finger's drag.
    wrapper.getComponent(GanttView).vm.$emit('change', { id: 5 }, day(date))
    await flushPromises()
  }
  return { board, move, save: () => wrapper.findAll('button').at(-1)!.trigger('click') }
}
const sentIn = (calls: ReturnType<typeof planServer>) =>
  calls.filter(([call]) => call === 'plan/task/edit').map(([, { times }]) => times)

test('a bar that is moved again while it is saved stays there, and is saved next', async () => {
  // The answer to the edit is held back until `release`, which leaves time for a move in between.
  const first = held({ id: 5, planId: 1, ...times(2) })
  // What the server has changes as soon as the edit comes in, so a later look at the task finds
  // day 2.
  let stored = times(1)
  const calls = planServer({
    'plan/task/one': () => ({ id: 5, planId: 1, ...stored }),
    'plan/task/edit': () => ((stored = times(2)), first.answer),
  })
  const { board, move, save } = open()

  await move(2)
  await save()
  await vi.waitFor(() => expect(sentIn(calls)).toEqual([['2026-05-02 08:00', '2026-05-02 18:00']]))
  await move(3)
  first.release()
  await flushPromises()
  // The answer for day 2 must not clear the newer move to day 3.
  expect(board.moved).toMatchObject({ 5: day(3) })

  await save()
  await vi.waitFor(() => expect(board.moved).toEqual({}))
  expect(sentIn(calls)[1]).toEqual(['2026-05-03 08:00', '2026-05-03 18:00'])
})

test('a bar goes back when a colleague has put off its task meanwhile', async () => {
  // The server already has day 4, while the bar was moved away from day 1.
  const calls = planServer({ 'plan/task/one': () => ({ id: 5, planId: 1, ...times(4) }) })
  const { board, move, save } = open()
  await move(2)
  await save()
  await vi.waitFor(() => expect(board.moved).toEqual({}))
  // The move is given up without an edit, so the colleague's dates stay.
  expect(sentIn(calls)).toEqual([])
})
