/*
 * Puts receiving and sending side by side while the history refuses every write, then lets writes
 * through again. A spy on `BD.run` and `full` set by hand stand for the phone's storage.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { startLogin } from '@/session'
import type { ServiceMessage } from './client'
import { BD, full } from './history/database'
import { receive, sendPrivate } from './messages'

vi.mock('@/platform/device')

const message: ServiceMessage = {
  ...{ serverMsgID: 'm1', sendID: 'KS2', recvID: 'KS1', contentType: 101, content: '水泥到了', sendTime: 1 },
}

test('a full phone takes what friends write once it has room, and loses nothing that was typed', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { id: '1', userCode: 'KS1' } }))
  await startLogin('token')
  const run = vi.spyOn(BD, 'run').mockRejectedValue(new Error('full'))
  full.value = true
  const stored = vi.fn()
  // It comes again with each connection.
  for (let times = 0; times < 2; times++) void receive([message], stored)
  await expect(sendPrivate({ id: 'KS2', name: '林晓' }, 'TEXT', '收到')).rejects.toThrow('full')
  await flushPromises()
  expect(stored).not.toHaveBeenCalled()

  // The reset also forgets the calls counted so far, so the single one below is the retry for m1.
  // The second `receive` added none, as `storing` still held that id.
  run.mockReset().mockResolvedValue([])
  full.value = false
  await flushPromises()
  expect(run).toHaveBeenCalledTimes(1)
  expect(stored.mock.calls).toEqual([[['m1']]])
})
