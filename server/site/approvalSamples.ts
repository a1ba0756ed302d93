/*
 * Fills the register of approvals when it is loaded, and exports nothing. The sheets go through
 * fileApproval and decide as real approvals do, but with a past time, which dates their entries
 * and keeps the next deciders from being reminded. They stand oldest first, because fileApproval
 * puts each new approval at the head of the list.
 */
import { kindOf } from './approvalForms.ts'
import { awaited, decide, fileApproval } from './approvals.ts'
import { personOf } from './people.ts'
import { ago, timeText } from './time.ts'

/* What lies on the tables when the site opens. */

const day = (days: number) => timeText(ago({ days })).slice(0, 10)
/**
 * Builds the entries that a user field holds; an id without a person is dropped.
 */
const people = (...ids: string[]) =>
  ids.flatMap((id) => {
    const person = personOf(id)
    return person ? { userId: id, realname: person.name, img: person.avater } : []
  })

/** Each letter is a decision: y passes it, n refuses it. */
const sheets: [
  applicant: string,
  kind: string,
  days: number,
  decisions: string,
  values: Record<string, unknown>,
][] = [
  [
    '1002',
    '7',
    12,
    'y',
    { seal: '项目章', use: '报验', copies: '2', outside: '0', content: '3号楼钢筋进场报验资料盖章' },
  ],
  [
    '1002',
    '2',
    9,
    'n',
    {
      typeName: '事假',
      startTime: `${day(7)} 08:00:00`,
      endTime: `${day(7)} 18:00:00`,
      days: '1',
      content: '家里收稻子',
      mobile: '15400000002',
    },
  ],
  [
    '1001',
    '5',
    6,
    'y',
    {
      category: ['c1'],
      customer: [{ customerId: 'k1', customerName: '青石混凝土有限公司' }],
      contract: [{ contractId: 'h1', num: 'HT-2026-018' }],
      money: '186500.00',
      share: '30',
      day: day(4),
      content: '十月份混凝土货款',
    },
  ],
  [
    '1016',
    '5',
    4,
    '',
    {
      category: ['c3'],
      customer: [{ customerId: 'k2', customerName: '松枝建材经营部' }],
      money: '860.50',
      day: day(1),
      tags: [{ name: '加急', color: '#d92d32' }],
      website: 'materials.example',
      content: '购买劳保手套和雨鞋',
    },
  ],
  ['1012', '1', 2, '', { content: '申请增加两处洞口防护' }],
  [
    '1015',
    '4',
    1,
    '',
    {
      span: [`${day(1)} 18:00:00`, `${day(1)} 21:30:00`],
      people: people('1015', '1025'),
      works: ['混凝土浇筑', '测量复核'],
      content: '夜间浇筑测量复核',
    },
  ],
  [
    '1002',
    '2',
    1,
    '',
    {
      typeName: '年假',
      startTime: `${day(-3)} 08:00:00`,
      endTime: `${day(-8)} 18:00:00`,
      days: '5',
      content: '回家探亲',
      mobile: '15400000002',
    },
  ],
  [
    '1001',
    '7',
    0,
    '',
    { seal: '公章', use: '合同', copies: '4', outside: '1', content: '签订塔吊租赁补充协议' },
  ],
  [
    '1009',
    '6',
    0,
    '',
    {
      buyer: people('1016'),
      items: [
        [
          { fieldId: 1, fieldName: 'name', name: '名称', formType: 'text', value: '对拉螺栓' },
          { fieldId: 2, fieldName: 'unit', name: '单位', formType: 'select', value: '个' },
          { fieldId: 3, fieldName: 'amount', name: '数量', formType: 'number', value: '1200' },
        ],
      ],
      address: {
        address: '浙江省,杭州市,',
        detailAddress: '梧桐里工地东门',
        location: '梧桐里工地东门',
        lat: 30.25,
        lng: 120.17,
      },
      urgency: 4,
      content: '3号楼九层墙柱使用',
    },
  ],
]

for (const [applicantId, kindId, days, decisions, values] of sheets) {
  const [applicant, kind] = [personOf(applicantId), kindOf(kindId)]
  // Without this check, a sheet of an unknown kind would be filed with the flow of a record.
  if (!applicant || !kind) continue
  // The two extra hours leave room for decisions: even with 0 days, the first one, 30 minutes
  // after the filing, is still an hour and a half ago.
  const at = ago({ days, hours: 2 })
  // Whoever chooses a keeper of the seals takes the one of the papers, or else the next one.
  const choice = { 701: { users: [applicantId === '1002' ? '1006' : '1002'], copies: [] } }
  // The choice goes along with each sheet but names deciders only for a step of examineType 4.
  // There it must hit one of the step's users, or the filing throws and stops the loading.
  const approval = fileApproval({ applicant, kind, values }, choice, { past: at })
  ;[...decisions].forEach((decision, step) => {
    // Asked anew for each letter, since a decision can move the approval on to somebody else.
    // Letters left over once nobody is awaited do nothing.
    const [me] = awaited(approval)
    const status = decision === 'n' ? 2 : 1
    const remarks = status === 2 ? '那天要验收，请改期' : ''
    if (me) decide(approval, me, { status, remarks, past: at + (step + 1) * 1_800_000 })
  })
}
