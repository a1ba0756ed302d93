import { beforeEach, expect, test, vi } from 'vitest'
import { personal } from '@/session'
import { forgetPerson, rememberLogin } from '@/session/person'
import type { ListConf } from '@/utils/api/formConf'
import { getPermissionList } from '@/utils/api/models'
import { getPermission, hasBtnP, updatePermissionList } from './permission'

vi.mock('@/utils/api/models')

const button = (value: string, more = {}) => ({ value, label: value, show: true, ...more })
const conf = (switches: Partial<ListConf> = {}): ListConf => ({
  columnList: ['day', 'work'].map((prop) => ({ prop, label: prop, qvKey: 'input' })),
  btnsList: [button('add'), button('export')],
  columnBtnsList: [button('edit', { event: { enableFunc: '() => 1' } }), button('remove', { show: false })],
  customBtnsList: [button('print'), button('send')],
  ...switches,
})
const codes = (...list: string[]) => list.map((enCode) => ({ enCode }))
const entry = {
  modelId: 'm',
  button: codes('btn_edit', 'send'),
  column: codes('day'),
  form: codes('day', 'rows-a'),
}
const limited = conf({ useBtnPermission: true, useColumnPermission: true, useFormPermission: true })

beforeEach(() => {
  forgetPerson()
  rememberLogin('me')
})

test('without switches the design says all', () => {
  const { btnPermission, customBtnsPermission, columnPermission, labelS, ruleOf } = getPermission(conf(), 'm')
  expect(btnPermission).toEqual(['btn_add', 'btn_edit'])
  expect(customBtnsPermission).toHaveLength(2)
  expect(columnPermission).toHaveLength(2)
  expect(labelS).toEqual({ btn_add: 'add', btn_edit: 'edit' })
  expect(['edit', 'print', 'remove'].map(ruleOf)).toEqual(['() => 1', '', undefined])
})

test('with switches the stored permissions of the menu count, the last entry for a list', () => {
  personal.set('permissionList', [{ modelId: 'm', button: codes('btn_detail') }, entry])
  const permission = getPermission(limited, 'm')
  expect(permission).toMatchObject({
    btnPermission: ['btn_edit'],
    customBtnsPermission: [{ value: 'send' }],
    columnPermission: [{ prop: 'day' }],
    formPermission: { formList: entry.form, useFormPermission: true, menuId: 'm' },
  })
  expect([hasBtnP('btn_detail', 'm'), hasBtnP('btn_edit', 'm'), hasBtnP('btn_detail')]).toEqual([
    true,
    false,
    false,
  ])
  expect(getPermission(limited, 'other')).toMatchObject({ btnPermission: [], columnPermission: [] })
})

test('permissions are asked for once in a login, where a design needs them', async () => {
  const ask = vi.mocked(getPermissionList).mockRejectedValueOnce('offline')
  ask.mockResolvedValue({ code: 200, msg: '', data: [entry] })
  await updatePermissionList(conf())
  expect(ask).not.toHaveBeenCalled()
  for (let time = 0; time < 3; time++) await updatePermissionList(limited)
  expect(ask).toHaveBeenCalledTimes(2)
  expect(hasBtnP('btn_edit', 'm')).toBe(true)
})
