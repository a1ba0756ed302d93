/*
 * Lays the handover of a shift out as five steps, with no records to begin with. Small helpers
 * wrap the fields in boxes, and fieldsOf looks through boxes at any depth, so the names in columns
 * need no path but must be unique across all steps. The number given to a panel is also what the
 * collapse lists under active, so renumbering the first panel means changing that too.
 */
import type { FormField } from '@/utils/api/formConf'
import { box, choices, field, required } from '../design.ts'
import type { Model } from '../models.ts'

const step = (title: string, children: FormField[]) => box('step', children, { title })
/** The designer numbers panels. */
const panel = (name: number, title: string, children: FormField[]) =>
  box('collapseItem', children, { title, name })
/**
 * Given to both radio fields, floor and way, so the two offer the same answers.
 */
const clean = choices('干净', '一般', '需清理')

/** One shift hands its place of work to the next. */
export default {
  id: 'handover',
  fullName: '交接班记录',
  webType: 2,
  form: {
    fields: [
      box('steps', [
        step('基本信息', [
          field('datePicker', 'at', '交接时间', {
            format: 'yyyy-MM-dd HH:mm',
            // It has happened when it is written down.
            config: { required: true, defaultCurrent: true, endTimeRule: true, endTimeType: 3 },
          }),
          field('userSelect', 'next', '接班人', required),
          field('location', 'place', '交接地点', { autoLocation: true }),
        ]),
        step('现场情况', [
          box(
            'collapse',
            [
              panel(1, '作业面', [field('radio', 'floor', '场地', clean)]),
              panel(2, '临时用电', [field('switch', 'power', '已断电')]),
              panel(3, '通道', [field('radio', 'way', '通道', clean)]),
            ],
            { config: { active: [1] } },
          ),
        ]),
        step('工具设备', [field('slider', 'tools', '工具完好率', { min: 0, max: 100, step: 5 })]),
        step('安全事项', [field('textarea', 'danger', '须注意')]),
        step('签字确认', [field('sign', 'giver', '交班人', required)]),
      ]),
    ],
  },
  columns: ['at', 'next', 'tools', 'danger'],
  records: [],
} satisfies Model
