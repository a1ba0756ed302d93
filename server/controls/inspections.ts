import { refuse } from '../answers.ts'
import type { Control } from '../controls.ts'
import { dutyAreas, inspectionOf, inspections } from '../site/inspections.ts'

export default [
  {
    title: '未通过的巡检',
    about: '退回后，整改人可以重新整改。',
    rows: () =>
      inspections
        .filter(({ state }) => state === 'SHBTG')
        .slice(-5)
        .reverse()
        .map(({ id, family, areaId, description }) => ({
          text: `${family === 'quality' ? '质量' : '安全'}　${dutyAreas.find((area) => area.id === areaId)?.areaName ?? ''}`,
          about: description,
          button: '退回整改',
          row: id,
        })),
    act({ row }) {
      const inspection = inspectionOf(row) ?? refuse('巡检记录不存在')
      inspection.state = 'DZG'
      return '已退回，等待整改'
    },
  },
] satisfies Control[]
