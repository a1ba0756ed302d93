import { choices, field, required } from '../design.ts'
import { currentMembership, office } from '../memberships.ts'
import type { Model } from '../models.ts'
import { newRecord } from '../modelRecords.ts'

const suppliers = [
  ['青松建材有限公司', '钢材', '罗青', '15400000101', 'A'],
  ['白杨木业商行', '木材', '戴白杨', '15400000102', 'B'],
  ['石桥商品混凝土有限公司', '混凝土', '石磊', '15400000103', 'A'],
  ['云岭机电设备租赁有限公司', '设备租赁', '向云', '15400000104', 'B'],
  ['梧桐劳保用品店', '劳保用品', '吴桐', '15400000105', 'C'],
]

/** Other forms choose from it. */
export default {
  id: 'supplier',
  fullName: '供应商名录',
  webType: 2,
  form: {
    fields: [
      field('input', 'title', '名称', required),
      field('select', 'goods', '供应类别', choices('钢材', '木材', '混凝土', '设备租赁', '劳保用品')),
      field('input', 'contact', '联系人'),
      field('input', 'phone', '联系电话', {
        useMask: true,
        maskConfig: { maskType: 3 },
        config: { regList: [{ pattern: '/^1\\d{10}$/', message: '请输入正确的手机号码' }] },
      }),
      field('radio', 'level', '信用等级', choices('A', 'B', 'C')),
    ],
  },
  list: { useBtnPermission: true },
  /** The office keeps it, everybody reads it. */
  permitted: (me) => {
    const isOffice = currentMembership(me)?.trade === office
    const buttons = isOffice ? ['btn_add', 'btn_edit', 'btn_remove'] : ['btn_detail']
    return { button: buttons.map((enCode) => ({ enCode })) }
  },
  records: suppliers.map(([title, goods, contact, phone, level]) =>
    newRecord({ title, goods, contact, phone, level }, '1016'),
  ),
} satisfies Model
