import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import PictureUpload from '@/components/form/PictureUpload/index.vue'
import RegionBox from '@/components/form/RegionBox/index.vue'
import { inPage } from '@/platform/pages/testPage'
import create from './create.vue'

const save = vi.hoisted(() => vi.fn())
vi.mock('@/utils/api/companies', () => ({ save }))
vi.mock('@/utils/api/areas', () => ({ area: vi.fn(async () => ({ data: [] })), country: '100000' }))
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', async (original) => ({ ...(await original<object>()), toast }))

test('a company is complete before it is sent; refused it can be sent again, accepted it can not', async () => {
  const { global } = inPage()
  const form = mount(create, { global })
  const send = async () => {
    await flushPromises()
    await form.findAll('button').at(-1)!.trigger('click')
    await flushPromises()
    return toast.mock.lastCall?.[0]
  }
  const write = (placeholder: string, text: string) =>
    form.find(`[placeholder="${placeholder}"]`).setValue(text)

  expect(await send()).toBe('请上传营业执照')
  form.findComponent(PictureUpload).vm.$emit('update:modelValue', ['/licence.jpg'])
  expect(await send()).toBe('企业名称不能为空')
  await write('请输入企业名称', '甲公司')
  await write('请输入统一社会信用代码', '000000000000000001')
  expect(await send()).toBe('统一社会信用代码错误')
  await write('请输入统一社会信用代码', '0'.repeat(18))
  expect(await send()).toBe('请填写证件上所在城市')
  await write('请输入详细地址', '甲路')
  expect(await send()).toBe('请选择企业城市')
  form.findComponent(RegionBox).vm.$emit('update:modelValue', ['1', '2', '3'])
  expect(save).not.toHaveBeenCalled()

  save.mockRejectedValueOnce('该企业已被注册')
  expect(await send()).toBe('该企业已被注册')
  await send()
  expect(await send()).toBe('企业已创建完成')
  expect(save).toHaveBeenCalledTimes(2)
  expect(save).toHaveBeenLastCalledWith({
    ...{ name: '甲公司', businessLicense: '0'.repeat(18), address: '甲路' },
    ...{ businessLicensePic: '/licence.jpg', province: '1', city: '2', county: '3' },
  })
})
