/*
 * Keeps one table of resources and prices, grouped by a type letter, and serves it in two ways: as
 * a list of names without prices, and as the costed needs of a task. The second goes through the
 * first and then reads the price from the same row, so both must count rows alike.
 */
import type { TaskResource } from '../../src/store/modules/plan/index.ts'
import type { ResourceName } from '../../src/utils/api/plans.ts'

/**
 * The order matters: the price is read by its position, 4.
 */
type Row = [name: string, category: string, specifications: string, unit: string, price: number]

/** What tasks can need, and what it costs. */
const priced: Record<string, Row[]> = {
  M: [
    ['螺纹钢', '钢材', 'HRB400 Φ16', '吨', 3850],
    ['商品混凝土', '混凝土', 'C35', '立方米', 465.5],
    ['覆膜胶合板', '木材', '1830×915×15', '张', 62],
    ['钢管', '周转材料', 'Φ48.3×3.6', '米', 0.35],
    ['SBS 防水卷材', '防水', '4 mm', '平方米', 34.8],
  ],
  J: [
    ['塔式起重机', '起重', 'QTZ80', '台班', 1250],
    ['混凝土泵车', '混凝土', '48 米', '台班', 3600],
    ['挖掘机', '土方', '1.2 立方米', '台班', 1480],
  ],
  P: [
    ['木工', '技工', '八小时', '工日', 380],
    ['钢筋工', '技工', '八小时', '工日', 360],
    ['普工', '普工', '八小时', '工日', 240],
  ],
}
const types: Record<string, string> = { M: '材料', J: '机械', P: '人员' }

/**
 * Ids come from the row's place, counted from 1, so a row inserted before others shifts their ids.
 * An unknown type gives an empty list.
 */
export const resourceNames = (type: string): ResourceName[] =>
  (priced[type] ?? []).map(([name, category, specifications, unit], at) => ({
    resourceId: `${type}${at + 1}`,
    name,
    category,
    categoryId: category,
    resourceTypeName: types[type] ?? '',
    specifications,
    specificationsId: specifications,
    unit,
    unitId: unit,
  }))

/** What a task of the sample plans needs: a material, a machine and people. */
export function needed(task: string, startTime: string, endTime: string): TaskResource[] {
  // The first match wins, so a name with both 钢筋 and 混凝土 needs steel; one without any of the three
  // words gets row 2, the plywood.
  const material = task.includes('钢筋') ? 0 : task.includes('混凝土') ? 1 : task.includes('外架') ? 3 : 2
  // Type, row from 0 and quantity. Steel, row 0, calls for the second trade, 钢筋工; other materials
  // call for 木工.
  const picks: [string, number, number][] = [
    ['M', material, 42.5],
    ['J', 0, 2],
    ['P', material ? 0 : 1, 18],
  ]
  // The amount is rounded to two decimals: 465.5 × 42.5 gives 19783.75.
  return picks.map(([resourceType, at, number]) => {
    const { resourceId, name, category, unit, specifications } = resourceNames(resourceType)[at]!
    const unitPrice = priced[resourceType]![at]![4]
    return {
      ...{ resourceId, resourceType, name, category, unit, specifications, unitPrice, number },
      ...{ startTime, endTime, aumount: Math.round(unitPrice * number * 100) / 100 },
    }
  })
}
