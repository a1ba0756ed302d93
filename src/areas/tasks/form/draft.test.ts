/*
 * Checks that a sub-task name still in its field is sent like a confirmed one, trimmed, with the
 * task's owner and no times.
 */
import { expect, test } from 'vitest'
import { emptyDraft, newTask } from './draft'

test('a new task takes the sub-task along that is still being typed', () => {
  const owner = [7]
  const subtasks = [{ name: '弹线', owner: [], days: ['2025-03-01', '2025-03-05'] }]
  const form = { ...emptyDraft(), owner, subtasks, subTask: ' 支模 ' }
  expect(newTask(form).subtasks).toEqual([
    { name: '弹线', owner: [], times: ['2025-03-01 09:00', '2025-03-05 18:00'] },
    { name: '支模', owner, times: [] },
  ])
  // A blank name adds nothing, so only 弹线 is left.
  expect(newTask({ ...form, subTask: ' ' }).subtasks).toHaveLength(1)
})
