import type { MenuPart } from '../menu.ts'

export default {
  质量与安全: [
    {
      text: '施工日志',
      path: '/pages/apply/dynamicModel/index?moduleId=diary',
      picture: 'diary',
      members: true,
    },
  ],
} satisfies MenuPart
