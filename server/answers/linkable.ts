import type { getRelationList, getTitleList } from '@/utils/api/plans'
import { answers, type ReplyTo } from '../answers.ts'
import { approvalKinds } from '../site/approvalForms.ts'
import { fieldsOf, models } from '../site/models.ts'

/** Whatever has records that can be linked to a task is listed here. */
export default answers({
  'POST /api/plan/relation/list': (): ReplyTo<typeof getRelationList> => [
    {
      id: 'oa',
      title: '审批',
      children: approvalKinds.map(({ examineId, examineName, examineIcon }) => ({
        id: examineId,
        title: examineName,
        svgImg: examineIcon ?? '',
        relatedFunctionsType: 'oa',
        component: '/pages_examine/my',
      })),
    },
    {
      id: 'erp',
      title: '表单',
      children: models.map(({ id, fullName }) => ({
        id,
        title: fullName,
        svgImg: 'diary.png',
        relatedFunctionsType: 'erp',
        component: `/pages/apply/dynamicModel/index?modelId=${id}`,
      })),
    },
  ],
  'POST /api/plan/relation/titles': (): ReplyTo<typeof getTitleList> => ({
    setting: [
      // The first kind speaks for all approvals.
      {
        menuId: approvalKinds[0]?.examineId ?? '',
        columnList: ['examineName', 'createUser.realname', 'createTime'],
      },
      ...models.map(({ id, form }) => ({
        menuId: id,
        columnList: fieldsOf(form.fields)
          .slice(0, 1)
          .map((field) => field.__vModel__ ?? ''),
      })),
    ],
  }),
})
