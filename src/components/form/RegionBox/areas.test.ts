import { expect, test, vi } from 'vitest'
import { areasBelow, namesOf } from './areas'

const area = vi.hoisted(() => vi.fn())
vi.mock('@/utils/api/areas', () => ({ area, country: '100000' }))

const below: Record<string, Record<string, string>> = {
  100000: { 330000: '浙江省' },
  330000: { 330100: '杭州市' },
  330100: { 330106: '西湖区' },
}

test('a region that is known by its codes gets its names, and each list is asked once', async () => {
  area.mockRejectedValueOnce('服务器繁忙')
  await expect(areasBelow('100000')).rejects.toBe('服务器繁忙')

  area.mockImplementation(async ({ parentId }: { parentId: string }) => ({
    data: Object.entries(below[parentId] ?? {}).map(([areaCode, areaName]) => ({ areaCode, areaName })),
  }))
  expect(await namesOf(['330000', '330100', '330106'])).toEqual(['浙江省', '杭州市', '西湖区'])
  expect(await namesOf(['330000'])).toEqual(['浙江省'])
  expect(area).toHaveBeenCalledTimes(4)
})
