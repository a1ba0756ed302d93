import { ago, timeText } from './time.ts'

type Kind = 'input' | 'textarea' | 'datePicker' | 'select' | 'inputNumber'

interface Field {
  name: string
  label: string
  kind: Kind
  required?: boolean
  options?: readonly string[]
}

/** A record as lists show it; the values stand beside these. */
export interface ModelRecord {
  id: string
  f_flow_task_id: string
  /** 1 passed, 2 refused, 3 under review, 4 withdrawn; none without a flow. */
  flowState?: number
  creatorUserId: string
  creatorTime: string
  values: Record<string, unknown>
}

export interface Model {
  id: string
  fullName: string
  webType: 1 | 2 | 4
  fields: readonly Field[]
  records: ModelRecord[]
}

let lastId = 880_000

export const newRecord = (
  values: ModelRecord['values'],
  creatorUserId: string,
  at = Date.now(),
): ModelRecord => {
  const id = String(++lastId)
  return { id, f_flow_task_id: id, creatorUserId, creatorTime: timeText(at), values }
}

const days: [weather: string, workers: number, work: string][] = [
  ['晴', 86, '3号楼七层梁板钢筋绑扎，1号楼砌筑至五层。'],
  ['多云', 91, '3号楼七层模板验收，地下车库防水卷材铺贴。'],
  ['小雨', 42, '上午停工两小时，室内机电管线预埋。'],
]

export const models: Model[] = [
  {
    id: 'diary',
    fullName: '施工日志',
    webType: 2,
    fields: [
      { name: 'day', label: '日期', kind: 'datePicker', required: true },
      { name: 'weather', label: '天气', kind: 'select', options: ['晴', '多云', '小雨', '大风'] },
      { name: 'workers', label: '出勤人数', kind: 'inputNumber' },
      { name: 'work', label: '施工内容', kind: 'textarea', required: true },
    ],
    records: days.map(([weather, workers, work], index) => {
      const at = ago({ days: index + 1 })
      return newRecord({ day: timeText(at).slice(0, 10), weather, workers, work }, '1009', at)
    }),
  },
  {
    id: '695177665614709061',
    fullName: '举报/反馈',
    webType: 1,
    fields: [
      { name: 'reason', label: '原因', kind: 'select', required: true, options: ['骚扰', '诈骗', '其他'] },
      { name: 'about', label: '说明', kind: 'textarea' },
    ],
    records: [],
  },
]

const formField = ({ name, label, kind, required = false, options }: Field, index: number) => ({
  __vModel__: name,
  __config__: {
    qvKey: kind,
    label,
    showLabel: true,
    required,
    formId: 101 + index,
    layout: 'colFormItem',
    ...(options && { dataType: 'static' }),
  },
  placeholder: `${options || kind === 'datePicker' ? '请选择' : '请输入'}${label}`,
  clearable: true,
  ...(kind === 'datePicker' && { format: 'yyyy-MM-dd' }),
  ...(options && {
    options: options.map((text) => ({ id: text, fullName: text })),
    props: { label: 'fullName', value: 'id' },
  }),
})

/** What the phone is told about a model. */
export function configOf({ id, fullName, webType, fields }: Model) {
  const button = (value: string, label: string) => ({ value, label, show: true, event: {} })
  const columnData = {
    columnList: fields.map(({ name, label, kind }) => ({ prop: name, label, qvKey: kind })),
    columnOptions: fields.map(formField),
    searchList: fields
      .filter(({ kind }) => kind !== 'inputNumber')
      .map((field, index) => ({ ...formField(field, index), id: field.name, label: field.label })),
    btnsList: [{ value: 'add', label: '新增' }],
    columnBtnsList: [button('detail', '详情'), button('edit', '编辑'), button('remove', '删除')],
    customBtnsList: [],
    hasPage: true,
    pageSize: 20,
  }
  return {
    id: `menu-${id}`,
    fullName,
    webType,
    enableFlow: 0,
    formData: JSON.stringify({ fields: fields.map(formField), funcs: {} }),
    appColumnData: JSON.stringify(columnData),
  }
}
