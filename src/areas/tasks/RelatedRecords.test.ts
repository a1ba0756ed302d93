/*
 * Checks that deleting a link hits the right one although the list is replaced while the question
 * is open. The test plays the parent: it holds the stored links, applies each `change` to them and
 * hands the outcome back as props. `turn` sets when a save is answered: 0 at once, 1 while the
 * question is open, 2 only after it was confirmed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import * as feedback from '@/platform/feedback'
import { inPage } from '@/platform/pages/testPage'
import type { RelatedFunctionLink } from '@/store/modules/plan'
import RelatedRecords from './RelatedRecords.vue'

const linkTo = (menuId: string) => ({ menuId, recordTitle: menuId, formId: 'f' }) as RelatedFunctionLink
vi.mock('@/platform/pages', async (load) => ({
  ...(await load<object>()),
  // Asking for a link answers at once with 新, so a tap on the add button needs no other page.
  useAsk: (_path: string, hear: (picked: object[]) => void) => () => hear([linkTo('新')]),
}))
vi.spyOn(feedback, 'actionSheet').mockResolvedValue(1)

test.each([
  ['that is saved', '旧', ['新'], 0],
  ['that was just added, and is saved while the question stands', '新', ['旧'], 1],
  ['that is still on its way', '新', ['旧'], 2],
])('a link %s is deleted, whatever news come meanwhile', async (_which, title, left, turn) => {
  let stored = [linkTo('旧')]
  const answers: (() => void)[] = []
  const records = mount(RelatedRecords, {
    global: inPage().global,
    props: {
      links: stored,
      async change(update) {
        // The update is applied to what is stored at the time of the call, before any waiting.
        const next = update(stored)
        if (turn) await new Promise<void>((resolve) => answers.push(resolve))
        // A link gets an id only by being saved; one that has an id keeps it, as the spread comes
        // last. Every link becomes a new object.
        stored = next.map((link) => ({ id: 1, ...link }))
        await records.setProps({ links: stored })
      },
    },
  })
  const answer = async () => (answers.shift()?.(), await flushPromises())
  await records.get('.add').trigger('click')
  await flushPromises()

  let confirm!: (answer: { confirmed: boolean }) => void
  // The question stays open until the test calls `confirm`, which leaves room for news in between.
  vi.spyOn(feedback, 'modal').mockReturnValue(new Promise((resolve) => (confirm = resolve)))
  const link = records.findAll('.link').find((one) => one.text() === title)
  await link?.trigger('contextmenu')
  await flushPromises()
  if (turn === 1) await answer()
  // The same links as new objects: a deletion that compared object identity would miss its link
  // here.
  await records.setProps({ links: stored.map((one) => ({ ...one })) })
  confirm({ confirmed: true })
  await flushPromises()
  // The deletion is a change too and may queue a save of its own, so answers are given until none
  // is left.
  while (answers.length) await answer()
  expect(stored.map(({ menuId }) => menuId)).toEqual(left)
  expect(records.findAll('.link:not(.add)').map((one) => one.text())).toEqual(left)
})
