import { expect, test } from 'vitest'
import { parseAccessoryList } from './attachments'

const address = 'https://site.example/a/Photo.JPG?size=2#top'

test.each([
  ['addresses', { accessoryList: [address] }, [{ url: address, name: 'Photo.JPG', isImage: true }]],
  [
    'the JSON text of records',
    { accessory: JSON.stringify([{ url: '', fileUrl: 'b/plan.pdf', fileName: '平面图' }]) },
    [{ url: 'b/plan.pdf', name: '平面图', isImage: false }],
  ],
  ['what comes first, though it is empty', { accessoryList: [], attachments: [address] }, []],
  ['the next, when a text is empty', { accessoryList: '', attachments: ['x.png'] }, ['x.png']],
  ['no bare address', { attachments: address }, []],
  ['no record without an address', { attachments: [{ name: 'x' }, null, 3] }, []],
])('the files of a to-do are read from %s', (_what, todo, files) => {
  const found = parseAccessoryList(todo)
  expect(found).toEqual(
    files.map((file) => (typeof file === 'string' ? expect.objectContaining({ url: file }) : file)),
  )
})
