import { field } from '../design.ts'
import type { Model } from '../models.ts'
import { newRecord } from '../modelRecords.ts'
import { ago } from '../time.ts'

const goods: [name: string, spec: string, unit: string, kind: string, count: number, least: number][] = [
  ['螺纹钢', 'HRB400E Φ12', '吨', '331', 46.5, 20],
  ['螺纹钢', 'HRB400E Φ20', '吨', '331', 12, 15],
  ['建筑模板', '1830×915×15', '张', '332', 860, 300],
  ['方木', '50×100×4000', '根', '332', 2400, 800],
  ['普通硅酸盐水泥', 'P.O 42.5', '吨', '333', 8, 10],
  ['SBS防水卷材', '4mm 聚酯胎', '平方米', '334', 1250, 400],
  ['JDG线管', 'Φ20', '米', '335', 3600, 1000],
  ['安全帽', 'ABS 蓝色', '顶', '336', 64, 30],
]

/** What lies in the store. People read it and act on it; the entries of lorries change it. */
export default {
  id: 'stock',
  fullName: '库存台账',
  webType: 4,
  form: {
    fields: [
      field('input', 'name', '材料名称'),
      field('input', 'spec', '规格型号'),
      field('select', 'kind', '材料类别', { config: { dataType: 'dictionary', dictionaryType: '33' } }),
      field('inputNumber', 'count', '库存数量', { thousands: true }),
      field('input', 'unit', '单位'),
      field('input', 'state', '库存状态'),
      field('inputNumber', 'least', '安全库存', { thousands: true }),
    ],
  },
  list: {
    tabConfig: { on: true, relationField: 'kind', hasAllTab: true },
    defaultSortConfig: [{ field: 'count', sort: 'desc' }],
    funcs: {
      afterOnload: `({ data }) => data.forEach((row) => {
        row.state = row.count < row.least ? '不足，请补货' : '充足'
      })`,
    },
    customBtnsList: [
      {
        value: 'restock',
        label: '申请补货',
        show: true,
        event: {
          btnType: 3,
          interfaceId: 'restock',
          templateJson: [{ field: 'id', sourceType: 1, relationField: 'id' }],
          useConfirm: true,
          confirmTitle: '通知材料员补货吗？',
          isRefresh: true,
          enableFunc: '({ row }) => row.count < row.least',
        },
      },
      {
        value: 'worth',
        label: '查看差额',
        show: true,
        event: {
          btnType: 2,
          func: `({ data: { count, least, unit }, onlineUtils }) =>
            onlineUtils.toast(
              (count < least ? '比安全库存少' : '比安全库存多') + Math.abs(count - least).toLocaleString() + unit,
            )`,
        },
      },
      { value: 'print', label: '打印标签', show: true, event: { btnType: 1 } },
    ],
  },
  records: goods.map(([name, spec, unit, kind, count, least], at) =>
    newRecord({ name, spec, unit, kind, count, least }, '1016', ago({ days: at })),
  ),
} satisfies Model
