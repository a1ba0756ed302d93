/*
 * Types words into the sheet's search box and checks which choices are left as buttons. The same
 * words run once without a search function, where the given options are filtered, and once with
 * one, whose answer is shown instead.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import SearchBox from '@/components/list/SearchBox/index.vue'
import { asLatest } from '@/composables/latest'
import OptionSheet from './OptionSheet.vue'

const first = Array.from({ length: 13 }, (_, at) => `公司${at}`)

// 公司0 to 公司12 are there, so 公司1 leaves 1, 10, 11 and 12. The server's row appends 99 to the words,
// a choice that `first` doesn't have.
test.each([
  ['among what is there', undefined, ['公司1', '公司10', '公司11', '公司12']],
  ['by the server, where only the first ones are', async (words: string) => [`${words}99`], ['公司199']],
])('a choice is found %s', async (_where, search, found) => {
  const sheet = mount(OptionSheet<string>, {
    props: {
      title: '企业',
      from: asLatest(first),
      optionOf: (text: string) => ({ text, value: text }),
      search,
    },
  })
  sheet.getComponent(SearchBox).vm.$emit('update:modelValue', '公司1')
  await flushPromises()
  const texts = sheet.findAll('button').map((button) => button.text())
  expect(texts.filter((text) => text.startsWith('公司'))).toEqual(found)
})
