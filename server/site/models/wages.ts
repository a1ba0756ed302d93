import { choices, field, required, table } from '../design.ts'
import type { Model } from '../models.ts'
import { newRecord } from '../modelRecords.ts'
import { ago } from '../time.ts'

/** The roster of a team fills the rows; the bonus of the month goes to each of them. */
export default {
  id: 'wages',
  fullName: '班组工资',
  webType: 2,
  form: {
    fields: [
      field('datePicker', 'month', '月份', { format: 'yyyy-MM', ...required }),
      field('select', 'team', '班组', {
        ...choices('木工班', '钢筋班', '瓦工班'),
        ...required,
        on: {
          change: `({ data, formData, onlineUtils }) =>
            onlineUtils
              .request('/erp-api/system/DataInterface/roster/Actions/Preview', 'POST', {
                paramList: [{ field: 'team', defaultValue: data.id }],
              })
              .then((reply) => {
                formData.people = reply.data.map(({ name, wage }) => ({ name, wage, days: 0, bonus: 0 }))
              })`,
        },
      }),
      field('inputNumber', 'bonus', '全勤奖(元)', {
        min: 0,
        on: {
          blur: `({ data, formData, setFormData }) => {
            let rewarded = 0
            formData.people.forEach((row) => {
              row.bonus = row.days >= 26 ? data : 0
              if (row.bonus) rewarded++
              setFormData('rewarded', rewarded)
            })
          }`,
        },
      }),
      table(
        'people',
        '人员',
        [
          field('input', 'name', '姓名', required),
          field('inputNumber', 'wage', '日工资(元)', { min: 0 }),
          field('inputNumber', 'days', '出勤(天)', { min: 0, max: 31 }),
          field('inputNumber', 'bonus', '全勤奖(元)', { min: 0, disabled: true }),
          field('calculate', 'pay', '应发', {
            expression: [
              ...[{ __vModel__: 'people.wage' }, '×', { __vModel__: 'people.days' }],
              ...['+', { __vModel__: 'people.bonus' }],
            ],
            ...{ precision: 2, thousands: true, addonAfter: '元' },
          }),
        ],
        {
          config: { required: true },
          ...{ showSummary: true, summaryField: ['pay'] },
          Summary: [{ summaryNumber: 1, summaryConnect: 'total' }],
        },
      ),
      field('inputNumber', 'rewarded', '全勤人数', { disabled: true, addonAfter: '人' }),
      field('inputNumber', 'total', '合计', {
        ...{ disabled: true, precision: 2, thousands: true, isAmountChinese: true, addonAfter: '元' },
      }),
    ],
  },
  columns: ['month', 'team', 'rewarded', 'total', 'people-name', 'people-days', 'people-pay'],
  records: [
    newRecord(
      {
        ...{ month: new Date(new Date().getFullYear(), new Date().getMonth() - 1).getTime(), team: '钢筋班' },
        people: [
          { name: '董大江', wage: 430, days: 26, bonus: 300, pay: 11480 },
          { name: '袁守田', wage: 410, days: 24, bonus: 0, pay: 9840 },
        ],
        ...{ bonus: 300, rewarded: 1, total: 21320 },
      },
      '1010',
      ago({ days: 3 }),
    ),
  ],
} satisfies Model
