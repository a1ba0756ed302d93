import { choices, field, required, table } from '../design.ts'
import { newRecord } from '../modelRecords.ts'
import type { Model } from '../models.ts'
import { ago } from '../time.ts'

/** A field that concerns only some pours: a switch or a choice brings it up. */
const hidden = { config: { noShow: true } }

/** How concrete was poured. Whoever opens a record sees the fields that its writer had in sight. */
export default {
  id: 'pour',
  fullName: '混凝土浇筑',
  webType: 2,
  isApproved: true,
  form: {
    fields: [
      field('datePicker', 'begin', '开盘时间', {
        format: 'yyyy-MM-dd HH:mm',
        config: { required: true, defaultCurrent: true },
      }),
      field('input', 'part', '浇筑部位', required),
      field('inputNumber', 'volume', '方量', { min: 0, precision: 1, addonAfter: 'm³', ...required }),
      field('radio', 'course', '浇筑过程', {
        ...choices('连续', '中途停工'),
        config: { defaultValue: '连续' },
        on: {
          change: `({ data, setShowOrHide, setRequired }) => {
            const isHalted = data.id === '中途停工'
            for (const name of ['halt', 'joint']) setShowOrHide(name, isHalted)
            setRequired('halt', isHalted)
          }`,
        },
      }),
      field('textarea', 'halt', '停工原因', hidden),
      field('select', 'joint', '施工缝处理', {
        ...choices('无需处理', '凿毛清洗', '止水钢板'),
        config: { noShow: true, defaultValue: '无需处理' },
      }),
      field('switch', 'winter', '冬期施工', {
        on: { change: "({ data, setShowOrHide }) => setShowOrHide('measures', data === 1)" },
      }),
      field('textarea', 'measures', '冬期施工措施', hidden),
      field('switch', 'sampled', '留置试块', {
        on: { change: "({ data, setShowOrHide }) => setShowOrHide('cubes', data === 1)" },
      }),
      table(
        'cubes',
        '试块',
        [
          field('input', 'number', '编号', required),
          field('select', 'curing', '养护', choices('标准养护', '同条件养护')),
          field('inputNumber', 'days', '龄期', { min: 1, addonAfter: '天', config: { defaultValue: 28 } }),
        ],
        hidden,
      ),
    ],
  },
  records: [
    // It was refused, and waits to be corrected.
    {
      ...newRecord(
        {
          ...{ begin: ago({ days: 1, hours: 3 }), part: '3号楼七层梁板', volume: 186.5, course: '中途停工' },
          ...{ halt: '泵管堵塞，停工四十分钟。', joint: '凿毛清洗', winter: 0, measures: '', sampled: 1 },
          cubes: [
            { number: 'SK-0718', curing: '标准养护', days: 28 },
            { number: 'SK-0719', curing: '同条件养护', days: 14 },
          ],
        },
        '1009',
        ago({ days: 1 }),
      ),
      flowState: 2,
    },
    {
      ...newRecord(
        {
          ...{ begin: ago({ days: 4 }), part: '地下车库坡道', volume: 42, course: '连续' },
          ...{ halt: '', joint: '无需处理', winter: 0, measures: '', sampled: 0, cubes: [] },
        },
        '1009',
        ago({ days: 4 }),
      ),
      flowState: 1,
    },
  ],
} satisfies Model
