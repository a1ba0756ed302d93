import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import File from './file.vue'

test.each([
  ['static/htmls/web.html?from=login&page=2', true],
  ['main/uploads/login.html', false],
  ['static/htmls/../../main/uploads/login.html', false],
  ['static/htmls/..%2f..%2fmain/login.html', false],
])('%s stands below the title of our legal texts: %s', (path, stands) => {
  const address = `${location.origin}/${path}`
  const shown = mount(File, inPage({ url: address }))
  expect(shown.find('iframe').exists()).toBe(stands)
})
