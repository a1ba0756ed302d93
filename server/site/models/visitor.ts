import { box, field, required } from '../design.ts'
import type { Model } from '../models.ts'

const dictionary = (dictionaryType: string) => ({ dataType: 'dictionary', dictionaryType })

/** The gate registers whoever comes. There is no list: each visit is a record of its own. */
export default {
  id: 'visitor',
  fullName: '访客登记',
  webType: 1,
  form: {
    confirmButtonText: '登记',
    fields: [
      box('groupTitle', [], { content: '来访人', helpMessage: '请核对证件后登记。' }),
      field('input', 'name', '姓名', required),
      field('input', 'phone', '手机号码', {
        maxlength: 11,
        config: {
          required: true,
          regList: [{ pattern: '/^1\\d{10}$/', message: '请输入正确的手机号码' }],
        },
      }),
      field('input', 'company', '单位'),
      field('inputNumber', 'people', '人数', {
        min: 1,
        max: 50,
        step: 1,
        controls: true,
        config: { defaultValue: 1 },
      }),
      field('select', 'reason', '来访事由', {
        props: { label: 'fullName', value: 'id' },
        config: { required: true, ...dictionary('32') },
        on: {
          // Whatever is none of the list has to be told.
          change: `({ data, setShowOrHide, setRequired }) => {
            setShowOrHide('remark', data.fullName === '其他')
            setRequired('remark', data.fullName === '其他')
          }`,
        },
      }),
      field('textarea', 'remark', '事由说明', { config: { noShow: true } }),
      field('userSelect', 'host', '接待人', required),
      field('datePicker', 'arrival', '到达时间', {
        format: 'yyyy-MM-dd HH:mm',
        config: { defaultCurrent: true },
      }),
      field('datePicker', 'leaving', '预计离开', {
        format: 'yyyy-MM-dd HH:mm',
        config: { startTimeRule: true, startTimeType: 2, startRelationField: 'arrival' },
      }),
      field('switch', 'driving', '驾车来访', {
        config: { defaultValue: 0 },
        on: { change: "({ data, setShowOrHide }) => setShowOrHide('plate', data === 1)" },
      }),
      field('input', 'plate', '车牌号', {
        config: { noShow: true },
        on: { blur: "({ data, setFormData }) => setFormData('plate', data.toUpperCase())" },
      }),
      field('location', 'gate', '登记地点', { autoLocation: true }),
      field('sign', 'sign', '访客签名', required),
    ],
    funcs: {
      beforeSubmit: `({ formData, onlineUtils }) => {
        if (formData.people > 20) {
          onlineUtils.toast('20人以上的参观请提前预约')
          return Promise.reject('预约')
        }
        return onlineUtils.request('/erp-api/system/DictionaryData/32/Data/Selector')
      }`,
      afterSubmit: "({ onlineUtils }) => onlineUtils.toast('正在登记')",
    },
  },
  records: [],
} satisfies Model
