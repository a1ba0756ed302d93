/*
 * Goes the whole way from a click on the box through the overlay and back to the box's text, with
 * nothing faked.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h } from 'vue'
import { OverlayHost } from '@/platform/overlay'
import TreeBox from './index.vue'

test('what is chosen and confirmed on the screen that opens stands in the box', async () => {
  const nodes = ['杭州市', '宁波市'].map((title) => ({ id: title, title }))
  // The host is mounted beside the box because the opened screen is drawn there, within reach of
  // the same wrapper.
  const box = mount({ render: () => [h(TreeBox, { title: '城市', nodes }), h(OverlayHost)] })
  await box.get('.choice-box').trigger('click')
  await box.findAll('.node')[1]!.trigger('click')
  await box
    .findAll('button')
    .find((button) => button.text() === '确定')!
    .trigger('click')
  await expect.poll(() => box.get('.choice-box').text()).toBe('宁波市')
})
