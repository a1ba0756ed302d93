import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { NoReply } from '@/platform/network'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { refresh } from '@/services/records'
import { PreviewExamineFlow } from '@/utils/api/approvals'
import { createModel, getConfigData } from '@/utils/api/models'
import { base64 } from '@/utils/qv'
import form from './form.vue'

vi.mock('@/utils/api/models')
vi.mock('@/utils/api/approvals')

test('a record whose reply got lost is looked for in the list once its form is left', async () => {
  setActivePinia(createPinia())
  storage.set('userInfo', { userId: 1 })
  const design = {
    fields: [{ __vModel__: 'name', __config__: { qvKey: 'input', label: '名称', showLabel: true } }],
  }
  const reply = <T>(data: T) => ({ code: 200, msg: '', data })
  vi.mocked(getConfigData).mockResolvedValue(reply({ id: 'menu', formData: JSON.stringify(design) }))
  vi.mocked(PreviewExamineFlow).mockResolvedValue(reply(null))
  vi.mocked(createModel).mockRejectedValue(new NoReply('timeout'))

  const config = base64.encode(JSON.stringify({ modelId: 'm', btnType: 'btn_add' }), false)
  const { global } = inPage({ config })
  const page = mount(form, { global })
  await flushPromises()
  const asked = vi.fn()
  refresh.on(asked)
  await page.get('.van-button--primary').trigger('click')
  await flushPromises()
  expect(createModel).toHaveBeenCalledOnce()
  expect(asked).not.toHaveBeenCalled()
  page.unmount()
  expect(asked).toHaveBeenCalledOnce()
})
