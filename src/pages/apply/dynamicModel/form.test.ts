import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { NoReply } from '@/platform/network'
import { OverlayHost } from '@/platform/overlay'
import { relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { PreviewExamineFlow } from '@/utils/api/approvals'
import { createModel, getConfigData } from '@/utils/api/models'
import { base64 } from '@/utils/qv'
import form from './form.vue'

vi.mock('@/utils/api/models')
vi.mock('@/utils/api/approvals')

test('a record whose reply got lost is looked for in the list, which asks anew', async () => {
  setActivePinia(createPinia())
  storage.set('userInfo', { userId: 1 })
  const design = {
    fields: [{ __vModel__: 'name', __config__: { qvKey: 'input', label: '名称', showLabel: true } }],
  }
  const reply = <T>(data: T) => ({ code: 200, msg: '', data })
  vi.mocked(getConfigData).mockResolvedValue(reply({ id: 'menu', formData: JSON.stringify(design) }))
  vi.mocked(PreviewExamineFlow).mockResolvedValue(reply(null))
  vi.mocked(createModel).mockRejectedValue(new NoReply('timeout', true))

  const config = base64.encode(JSON.stringify({ modelId: 'm', btnType: 'btn_add' }), false)
  useTable([{ path: 'records', meta: {} }])
  relaunch('/records')
  const asked = vi.fn()
  topPage()!.on('refresh', asked)
  const questions = mount(OverlayHost)
  const page = mount(form, { global: inPage({ config }).global })
  await flushPromises()
  await vi.dynamicImportSettled()
  await page.get('.van-button--primary').trigger('click')
  await flushPromises()
  expect([vi.mocked(createModel), asked].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  await questions.get('form').trigger('submit')
  await flushPromises()
  expect(asked).toHaveBeenCalledOnce()
})
