/*
 * Chooses whether the app offers an update when it is next opened, and whether that update can be
 * put off.
 */
import type { Control } from '../controls.ts'
import { offerUpdate } from '../site/appUpdate.ts'

export default [
  {
    title: '新版本',
    about: '下次打开应用时提示更新。',
    fields: () => [
      {
        name: 'how',
        label: '提示',
        options: [
          ['free', '可以稍后再说'],
          ['must', '必须更新'],
          ['no', '不提示'],
        ],
      },
    ],
    button: '确定',
    act: ({ how }) => {
      // Narrows the form's string to the three known values: whatever isn't free or must counts as
      // no.
      offerUpdate(how === 'free' || how === 'must' ? how : 'no')
      return how === 'no' ? '不再提示' : '请重新打开应用'
    },
  },
] satisfies Control[]
