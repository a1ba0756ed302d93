import { field, required, table } from '../design.ts'
import type { Model } from '../models.ts'

/** Who borrows a tool. It begins with what most people take, and the store is asked before it is sent. */
export default {
  id: 'toolLoan',
  fullName: '工具借用',
  webType: 1,
  form: {
    confirmButtonText: '借用',
    fields: [
      field('input', 'borrower', '借用人', required),
      field('datePicker', 'back', '归还日期', { format: 'yyyy-MM-dd', ...required }),
      table(
        'tools',
        '工具',
        [
          field('input', 'tool', '名称', required),
          field('inputNumber', 'count', '数量', { min: 1, ...required }),
        ],
        { config: { required: true } },
      ),
      field('inputNumber', 'deposit', '押金', { min: 0, addonAfter: '元' }),
    ],
    funcs: {
      onLoad: `({ setFormData, onlineUtils }) => {
        setFormData('borrower', onlineUtils.getUserInfo().nickname)
        setFormData('tools', [{ tool: '安全带', count: 1 }])
        return onlineUtils
          .request('/erp-api/system/DataInterface/deposit/Actions/Preview', 'POST', { paramList: [] })
          .then((reply) => setFormData('deposit', reply.data[0].amount))
      }`,
      beforeSubmit: `({ formData, onlineUtils }) =>
        onlineUtils
          .request('/erp-api/system/DataInterface/tools/Actions/Preview', 'POST', { paramList: [] })
          .then(({ data }) => {
            const missing = formData.tools.find(({ tool }) => !data.some(({ name }) => name === tool))
            if (!missing) return
            onlineUtils.toast('工具库没有' + missing.tool)
            return Promise.reject()
          })`,
    },
  },
  records: [],
} satisfies Model
