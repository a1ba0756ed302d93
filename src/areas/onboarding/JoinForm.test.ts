import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { SetupContext } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import type { JoinInvitation } from '@/utils/api/joinCodes'
import { CommunityUserSave } from '@/utils/api/members'
import type { JoinKind } from './join'
import JoinForm from './JoinForm.vue'
import { newPlacement } from './placement'

const filled = vi.hoisted(() => ({ save: (_role: object): unknown => undefined }))
const refresh = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/store/modules/project', () => ({ useProjectStore: () => ({ refresh }) }))
vi.mock('@/utils/api/members')
vi.mock('./PlacementForm.vue', () => ({
  default: {
    props: ['save', 'modelValue'],
    inheritAttrs: false,
    setup: (props: typeof filled, { slots }: SetupContext) => (
      Object.assign(filled, props),
      () => slots.default?.()
    ),
  },
}))

const place = { projectId: '2001', projectName: '云栖湾', commentId: '3001' }
const guest = { userName: '孙', mobile: '154', appUserId: '5', inviterId: '1' }
const cases: [JoinKind, JoinInvitation, object][] = [
  [
    'quickMark',
    {
      ...{ ...place, userName: '罗', userId: '1', toUserName: '孙', toUserPhone: '154', toUserId: '5' },
      projectCompanyId: '7',
    },
    { projectCompanyId: '7', deptId: '' },
  ],
  ['company', { ...place, ...guest, companyId: '7', deptId: '70' }, { projectCompanyId: '7', deptId: '70' }],
  ['project', { ...place, ...guest }, { projectCompanyId: '', deptId: '' }],
]

test.each(cases)('by a code of the kind %s, the same is sent', async (kind, invitation, own) => {
  refresh.mockClear()
  vi.mocked(CommunityUserSave).mockResolvedValue({ code: 200, msg: '', data: null })
  const { global } = inPage()
  mount(JoinForm, { props: { kind, invitation }, global })
  await filled.save({ projectCompanyType: '劳务分包', roleId: '', workTypeId: '61' })
  const { photos: _, nation: __, ...fields } = newPlacement()
  expect(CommunityUserSave).toHaveBeenLastCalledWith({
    ...{ ...fields, ...own, projectId: '2001', commentId: '3001', userId: '1' },
    ...{ toUserName: '孙', toUserPhone: '154', toUserId: '5', workerProtocolUrl: '[]' },
    ...{ projectCompanyType: '劳务分包', roleId: '', workTypeId: '61' },
  })
  expect(refresh).toHaveBeenCalled()
})

test('an invitation lapses also while the app is closed', () => {
  storage.set('tocken', 'ann')
  vi.useFakeTimers()
  const invitation = { ...place, expire: 30 }
  const open = () => {
    const { global } = inPage({ data: JSON.stringify(invitation) })
    return mount(JoinForm, { props: { kind: 'quickMark', invitation }, global }).text()
  }
  expect(open()).toContain('还剩 30 分钟')
  vi.advanceTimersByTime(600_000)
  expect(open()).toContain('还剩 20 分钟')
  vi.useRealTimers()
})
