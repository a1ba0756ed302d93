/*
 * Spreads form entries over three groups, all opening one page that tells them apart by
 * `moduleId`.
 */
import type { MenuPart } from '../menu.ts'

/**
 * For 'diary' the path ends in `?moduleId=diary`; the id goes in unescaped. `as const` keeps
 * `members` the literal `true` that `MenuPart` demands, not a boolean.
 */
const form = (text: string, id: string, picture: string) => ({
  text,
  path: `/pages/apply/dynamicModel/index?moduleId=${id}`,
  picture,
  members: true as const,
})

export default {
  质量与安全: [
    form('施工日志', 'diary', 'diary'),
    form('混凝土浇筑', 'pour', 'unloading'),
    form('机械检查', 'machineCheck', 'tower'),
    form('交接班记录', 'handover', 'todo'),
  ],
  人员管理: [form('访客登记', 'visitor', 'record'), form('班组工资', 'wages', 'diary')],
  工友服务: [
    form('材料进场', 'materialEntry', 'unloading'),
    form('采购订单', 'purchase', 'unloading'),
    form('领料申请', 'requisition', 'record'),
    form('工具借用', 'toolLoan', 'todo'),
    form('费用测算', 'costSheet', 'diary'),
    form('库存台账', 'stock', 'todo'),
    form('供应商名录', 'supplier', 'join'),
  ],
} satisfies MenuPart
