import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { useTemplateRef } from 'vue'
import { usePictures } from './pictures'

test('a picture that is on its way lets go of the line while its page is covered, and when that closes', async () => {
  vi.spyOn(HTMLImageElement.prototype, 'complete', 'get').mockImplementation(function (
    this: HTMLImageElement,
  ) {
    return !this.getAttribute('src')?.startsWith('/slow')
  })
  const page = mount({
    props: { covered: Boolean, portrait: { type: String, default: '/slow/1.png' } },
    setup: (props: { covered: boolean }) => void usePictures(useTemplateRef('page'), () => props.covered),
    template: '<div ref="page"><img :src="portrait" /><img src="/slow/2.png" /><img src="/here.png" /></div>',
  })
  const pictures = page.findAll('img').map(({ element }) => element)
  const sources = () => pictures.map((picture) => picture.getAttribute('src'))

  await page.setProps({ covered: true })
  expect(sources()).toEqual([null, null, '/here.png'])
  await page.setProps({ portrait: '/slow/new.png' })
  await page.setProps({ covered: false })
  expect(sources()).toEqual(['/slow/new.png', '/slow/2.png', '/here.png'])
  page.unmount()
  expect(sources()).toEqual([null, null, '/here.png'])
})
