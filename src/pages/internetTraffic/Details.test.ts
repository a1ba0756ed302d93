import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { rememberLogin } from '@/session/person'
import { userFlowCareBind } from '@/utils/api/traffic'
import Details from './Details.vue'

vi.mock('@/utils/api/traffic')

test('the card that was scanned is bound, also when the app was closed over another one', async () => {
  vi.mocked(userFlowCareBind).mockRejectedValue('已绑定')
  for (const cardNumber of ['8986001', '8986002']) {
    rememberLogin('ann')
    const { global } = inPage({ dataItem: JSON.stringify({ name: '孙', cardNumber }) })
    const page = mount(Details, { global })
    await flushPromises()
    await page.find('button.van-button').trigger('click')
    await flushPromises()
    expect(userFlowCareBind).toHaveBeenLastCalledWith(expect.objectContaining({ cardNumber }))
  }
})
