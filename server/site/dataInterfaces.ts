import type { Row } from '@/utils/api/forms'
import { refuse } from '../answers.ts'
import stock from './models/stock.ts'

type Parameters = Record<string, unknown>

const materials: [name: string, spec: string, unit: string, price: number, kind: string][] = [
  ['螺纹钢', 'HRB400E Φ12', '吨', 3860, '钢材'],
  ['螺纹钢', 'HRB400E Φ20', '吨', 3790, '钢材'],
  ['盘圆', 'HPB300 Φ8', '吨', 3920, '钢材'],
  ['建筑模板', '1830×915×15', '张', 48.5, '木材'],
  ['方木', '50×100×4000', '根', 26, '木材'],
  ['普通硅酸盐水泥', 'P.O 42.5', '吨', 410, '水泥砂石'],
  ['中砂', '细度模数2.6', '立方米', 138, '水泥砂石'],
  ['碎石', '5-25mm', '立方米', 126, '水泥砂石'],
  ['SBS防水卷材', '4mm 聚酯胎', '平方米', 31.8, '防水材料'],
  ['JDG线管', 'Φ20', '米', 4.2, '机电材料'],
  ['电力电缆', 'YJV 4×25+1×16', '米', 96, '机电材料'],
  ['安全帽', 'ABS 蓝色', '顶', 28, '劳保用品'],
  ['反光背心', '均码', '件', 15, '劳保用品'],
]

/** What a data interface says of what it has done. */
export const outcomes: Record<string, string | undefined> = { restock: '已通知材料员补货' }
const machines: [code: string, name: string, model: string][] = [
  ['TD-01', '1号塔吊', 'QTZ80'],
  ['TD-02', '2号塔吊', 'QTZ125'],
  ['SJ-01', '1号施工升降机', 'SC200/200'],
  ['SJ-02', '2号施工升降机', 'SC200/200'],
]
const spares: typeof machines = [
  ['PJ-11', '起升钢丝绳', 'Φ14 35W×7'],
  ['PJ-12', '制动片', 'YWZ-300'],
  ['PJ-13', '限位开关', 'DXZ-4/F'],
  ['PJ-14', '标准节螺栓', 'M36 10.9级'],
]
const tools = ['安全带', '角磨机', '冲击钻', '激光水平仪', '手电钻', '切割机']
/** Who belongs to a team, and what a day of theirs costs. */
const rosters: Record<string, [name: string, wage: number][]> = {
  木工班: [
    ['陈铁柱', 420],
    ['邓国强', 400],
    ['于长河', 400],
  ],
  钢筋班: [
    ['董大江', 430],
    ['袁守田', 410],
  ],
  瓦工班: [
    ['韩冬生', 390],
    ['彭秀英', 360],
  ],
}
const yards = ['北侧材料堆场', '南侧材料堆场', '钢筋加工棚', '木工加工棚', '地下车库临时库房', '劳保用品库']

const buildings: Record<string, string[]> = {
  '1号楼': ['地下室', '一至五层', '六至十层', '屋面'],
  '2号楼': ['地下室', '一至六层', '屋面'],
  '3号楼': ['地下室', '一至七层', '八至十五层', '屋面', '电梯机房'],
  地下车库: ['A区', 'B区', '坡道'],
}
const options = (texts: readonly string[]) => texts.map((text) => ({ id: text, fullName: text }))

/** Where forms get options and rows from, by id. What is asked for in the parameters is left out when it is empty. */
export const dataInterfaces: Record<string, ((ask: Parameters) => Row[]) | undefined> = {
  /** The catalogue of materials; `kind` narrows it down. */
  materials: ({ kind }) =>
    materials
      .map(([name, spec, unit, price, kind], at) => ({
        code: `CL-${101 + at}`,
        name,
        spec,
        unit,
        price,
        kind,
      }))
      .filter((row) => !kind || row.kind === kind),
  /** Brings what is running out: so the next look at the store shows more of it. */
  restock: ({ id }) => {
    const { values } = stock.records.find((record) => record.id === id) ?? refuse('材料不存在')
    values.count = Number(values.least) * 2
    return []
  },
  machines: () => machines.map(([code, name, model]) => ({ code, name, model })),
  spares: () => spares.map(([code, name, model]) => ({ code, name, model })),
  tools: () => tools.map((name) => ({ name })),
  /** What is asked for whatever is lent. */
  deposit: () => [{ amount: 200 }],
  roster: ({ team }) => (rosters[String(team)] ?? []).map(([name, wage]) => ({ name, wage })),
  /** Where material is put down. */
  yards: ({ keyword = '' }) => options(yards.filter((yard) => yard.includes(String(keyword)))),
  buildings: () => options(Object.keys(buildings)),
  /** The parts of a `building`. */
  parts: ({ building }) => options(buildings[String(building)] ?? []),
}
