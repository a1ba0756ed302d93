/*
 * Picks nodes with equal titles in the tree picker, takes one pick back and confirms, then reads
 * the ids handed over on closing.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import TreePicker from './index.vue'

const office = (id: string) => ({ id, title: '办公室', children: [] })
const nodes = [
  { id: '1', title: '一公司', children: [office('11')] },
  { id: '2', title: '二公司', children: [office('21')] },
]

test.each([
  ['several', true, ['21']],
  ['one', false, []],
])(
  'nodes of the same name are different choices, and each is taken back by itself: %s',
  async (_case, multiple, left) => {
    const picker = mount(TreePicker, { props: { title: '部门选择', nodes, unfolded: true, multiple } })
    const offices = picker.findAll('.node').filter((node) => node.text() === '办公室')
    // The first office is clicked twice and still counts once. The second is added to it when
    // several are allowed, and replaces it otherwise.
    for (const node of [offices[0], offices[0], offices[1]]) await node?.trigger('click')
    expect(picker.findAll('.pick')).toHaveLength(multiple ? 2 : 1)

    await picker.get('.pick').trigger('click')
    await picker.findAll('button').at(-1)?.trigger('click')
    // Taking back the only choice closes with an empty list, which differs from closing without a
    // choice.
    expect(picker.emitted<[{ id: string }[]]>('close')?.[0]?.[0].map(({ id }) => id)).toEqual(left)
  },
)
