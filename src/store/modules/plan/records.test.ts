import { expect, test } from 'vitest'
import { computed } from 'vue'
import { ownedRecords } from './records'

interface Said {
  id: number
  dialogId: number
  text?: string
}

test('what belongs together stands in the order of ids, whatever happens to it', () => {
  const records = ownedRecords<Said>(({ dialogId }) => dialogId)
  let reads = 0
  const first = computed(() => (reads++, records.of(1).map(({ id }) => id)))
  expect(first.value).toEqual([])
  for (const id of [5, 30, 7, 9]) records.set({ id, dialogId: 1 })
  records.set({ id: 8, dialogId: 2 })
  expect(first.value).toEqual([5, 7, 9, 30])
  records.patch(7, { text: 'changed' })
  records.delete('9')
  expect(records.of('1')).toEqual([
    { id: 5, dialogId: 1 },
    { id: 7, dialogId: 1, text: 'changed' },
    { id: 30, dialogId: 1 },
  ])
  records.set({ id: 5, dialogId: 2 })
  expect([first.value, records.of(2).map(({ id }) => id)]).toEqual([
    [7, 30],
    [5, 8],
  ])

  // The reader of one list hears nothing of another.
  reads = 0
  records.delete(8)
  expect([first.value.length, reads]).toEqual([2, 0])
  records.retain(({ id }) => id !== 7)
  expect(first.value).toEqual([30])
  records.clear()
  expect([first.value, records.of(2)]).toEqual([[], []])
})
