import { expect, test, vi } from 'vitest'
import { computed, nextTick } from 'vue'
import { fileSource, isLocalFile, keepFile, readFile, removeAllFiles, removeFile } from './index'

const photo = (name: string, type = 'image/jpeg') => new File(['x'], name, { type })

test.each([
  [photo('塔吊.JPG'), /\.jpg$/],
  [photo('http.http'), /^_doc\/\w+$/],
  [new Blob(['x'], { type: 'image/jpeg' }), /\.jpg$/],
  [new Blob(['x']), /^_doc\/\w+$/],
])('a kept file has a path of its own that never looks like an address', async (file, form) => {
  const [path, other] = [await keepFile(file), await keepFile(file)]
  expect(path).toMatch(form)
  expect(path).not.toContain('http')
  expect(path).not.toBe(other)
  expect(isLocalFile(path)).toBe(true)
})

test('a file keeps its name and bytes where the browser stores none', async () => {
  const path = await keepFile(photo('验收单.pdf', 'application/pdf'))
  const file = await readFile(path)
  expect([file?.name, await file?.text()]).toEqual(['验收单.pdf', 'x'])
  await removeFile(path)
  expect(await readFile(path)).toBeUndefined()
})

test('a picture shows its file as soon as it is open, and nothing once it is gone', async () => {
  const create = vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:1')
  const path = await keepFile(photo('a.png'))
  const shown = computed(() => fileSource(path))
  expect(shown.value).toMatch(/^data:/)
  await vi.waitFor(() => expect(shown.value).toBe('blob:1'))
  expect(create).toHaveBeenCalledOnce()

  await removeAllFiles()
  void shown.value
  await nextTick()
  await vi.waitFor(() => expect(shown.value).toBe(''))
})

test.each(['https://x/a.png', '/static/a.svg', 'data:image/png;base64,AA', ''])(
  '%s is shown as it is',
  (address) => expect(fileSource(address)).toBe(address),
)
