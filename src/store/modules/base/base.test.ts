import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { forgetPerson, rememberLogin } from '@/session/person'
import { getGroupSelector } from '@/utils/api/directories'
import { getDictionaryDataAll } from '@/utils/api/forms'
import { useBaseStore } from '.'

vi.mock('@/utils/api/directories')
vi.mock('@/utils/api/forms')

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
const weather = { id: '7', enCode: 'weather', dictionaryList: [{ id: 'sun', fullName: '晴' }] }

beforeEach(() => {
  rememberLogin('first')
  setActivePinia(createPinia())
  vi.resetAllMocks()
})

test('dictionaries are asked for once in a login, and again after a failure or for the next person', async () => {
  const all = vi.mocked(getDictionaryDataAll)
  all.mockRejectedValueOnce('网络不给力').mockResolvedValue(reply({ list: [weather] }))
  const base = useBaseStore()
  await expect(base.getDicDataSelector('7')).rejects.toBe('网络不给力')
  expect(await Promise.all([base.getDicDataSelector('7'), base.getDicDataSelector('8')])).toEqual([
    weather.dictionaryList,
    [],
  ])
  expect(all).toHaveBeenCalledTimes(2)

  forgetPerson()
  rememberLogin('second')
  await base.getDictionaryDataAll()
  expect(all).toHaveBeenCalledTimes(3)
})

test('an empty directory is asked for again', async () => {
  const groups = [{ id: 'g', fullName: '安全小组' }]
  vi.mocked(getGroupSelector).mockResolvedValueOnce(reply([])).mockResolvedValue(reply(groups))
  const base = useBaseStore()
  expect(await base.getGroupTree()).toEqual([])
  expect(await base.getGroupTree()).toEqual(groups)
  await base.getGroupTree()
  expect(getGroupSelector).toHaveBeenCalledTimes(2)
})

test('an unknown state of an approval shows nothing', () => {
  const { calcStatus } = useBaseStore()
  expect([calcStatus(1).label, calcStatus('7').color, calcStatus(9), calcStatus(undefined)]).toEqual([
    '审核通过',
    '#bfbfbf',
    {},
    {},
  ])
})
