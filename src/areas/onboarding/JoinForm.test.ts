import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { SetupContext } from 'vue'
import { modal } from '@/platform/feedback'
import { CalledOff, NoReply } from '@/platform/network'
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
vi.mock('@/platform/feedback', async (real) => ({ ...(await real<object>()), modal: vi.fn() }))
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

test('whoever is refused after a lost reply can leave, as they may be in already', async () => {
  const { global } = inPage()
  mount(JoinForm, { props: { kind: 'project', invitation: { ...place, ...guest } }, global })
  const refusal = '您已申请加入'
  vi.mocked(CommunityUserSave)
    .mockRejectedValueOnce(refusal)
    .mockRejectedValueOnce(new NoReply('timeout', true))
    .mockRejectedValue(refusal)
  await expect(filled.save({})).rejects.toBe(refusal)
  await expect(filled.save({})).rejects.toBeInstanceOf(NoReply)
  expect(modal).not.toHaveBeenCalled()

  vi.mocked(modal).mockResolvedValueOnce({ confirmed: false }).mockResolvedValueOnce({ confirmed: true })
  await expect(filled.save({})).rejects.toBeInstanceOf(CalledOff)
  await filled.save({})
  expect(modal).toHaveBeenLastCalledWith(expect.objectContaining({ content: refusal }))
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
