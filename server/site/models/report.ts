import { choices, field, required } from '../design.ts'
import type { Model } from '../models.ts'

/** The chat opens it by its id. */
export default {
  id: '695177665614709061',
  fullName: '举报/反馈',
  webType: 1,
  form: {
    fields: [
      field('select', 'reason', '原因', { ...choices('骚扰', '诈骗', '其他'), ...required }),
      field('textarea', 'about', '说明'),
    ],
  },
  records: [],
} satisfies Model
