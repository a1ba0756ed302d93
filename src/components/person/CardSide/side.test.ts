/*
 * Scans a side twice while the uploads are held back, and answers them one after the other. The
 * first answer arrives when its card has already been replaced, so the address has to stay empty
 * until the second one comes.
 */
import { expect, test, vi } from 'vitest'
import { uploadPhoto } from '@/utils/api/photos'
import { useSide } from './side'

vi.mock('@/utils/api/photos')

test('a late upload counts only for its own scan', async () => {
  const answers: ((address: string) => void)[] = []
  // Each upload leaves its `resolve` here, so the test decides when it ends.
  vi.mocked(uploadPhoto).mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const pictures = ['first', 'second']
  const side = useSide(async () => ({ name: '', picture: pictures.shift() ?? '' }))

  const first = side.scan()
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  side.remove()
  const second = side.scan()
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[0]!('https://files/first')
  await first
  expect(side.address).toBe('')
  answers[1]!('https://files/second')
  await second
  expect(side.address).toBe('https://files/second')
})
