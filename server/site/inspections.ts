/*
 * Holds the inspections of both families in one list in memory and fills it with samples on load.
 * The library's nested tables are first flattened into plain lists. A loop then picks area, state,
 * text, photos and subject by remainders of one running number, so the mix is the same at each
 * start and only the times move. The lookups read the list by id, or by family and project.
 */
import type { DutyArea } from '@/utils/api/inspections'
import { indicators, library } from './inspectionLibrary.ts'
import { photoOf } from './photos.ts'
import { firms } from './projects.ts'
import { ago, timeText } from './time.ts'

export type Family = 'quality' | 'secure'
/**
 * In the samples, DZG has neither a rectification nor a review, DSH has only the rectification,
 * SHTG a review that agrees and SHBTG one that sends the work back.
 */
export type State = 'DZG' | 'DSH' | 'SHTG' | 'SHBTG'

export interface Inspection {
  id: string
  family: Family
  projectId: string
  areaId: string
  /** Who raised it, and who reviews it. */
  authorId: string
  zrrUserId: string
  zgrUserId: string
  tzrUserId: string
  zrCompany: string
  description: string
  pics: readonly string[]
  timeLimit: string
  isScene: 'Y' | 'N'
  addr: string
  at: number
  state: State
  /** What only one family has: the discipline, the hazard, its level and the like. */
  about: Record<string, string>
  rectified?: { id: string; description: string; pics: readonly string[] }
  reviewed?: { description: string; pics: readonly string[] }
}

const manager = '1001'
const carpenter = '1003'

const area = (
  id: number,
  areaName: string,
  zrrUserId: string,
  zgrUserId: string,
  companyId: string,
): DutyArea => ({
  id: String(id),
  areaName,
  zrrUserId,
  zgrUserId,
  tzrUserId: '1008',
  companyId,
})

export const dutyAreas = [
  area(1, '1号楼', '1011', carpenter, firms.carpenters.id),
  area(2, '2号楼', '1009', manager, firms.contractor.id),
  area(3, '地下室', '1014', '1018', firms.carpenters.id),
  area(4, '材料堆场', '1016', '1022', firms.contractor.id),
  // Its rectifier has left the project, and so has its company.
  area(5, '东侧围墙', '1017', '1999', '5999'),
]

/** The newest last. */
export const inspections: Inspection[] = []

/**
 * Inspections and their rectifications draw from this one counter, so their ids never clash. The
 * first one given out is 70001.
 */
let lastId = 70_000
export const nextId = () => String(++lastId)

export const inspectionOf = (id: unknown) => inspections.find((one) => one.id === String(id))
/**
 * The filter makes a new array, so reversing it puts the newest first without turning the shared
 * list around.
 */
export const inspectionsOf = (family: Family, projectId: unknown) =>
  inspections.filter((one) => one.family === family && one.projectId === String(projectId)).reverse()

/* Some weeks of both kinds, in each state, between the project manager and the carpenter, in both directions. */
const states: State[] = ['DZG', 'DSH', 'SHTG', 'SHBTG']
/**
 * A discipline without items is dropped, which leaves seven. The first two items are kept as JSON
 * text, since all values in an inspection's subject are strings.
 */
const natures = Object.entries(indicators).flatMap(([zbxz, disciplines]) =>
  Object.entries(disciplines)
    .filter(([, items]) => items.length)
    .map(([sszy, items]) => ({ zbxz, sszy, pcnr: JSON.stringify(items.slice(0, 2)) })),
)
const hazards = Object.entries(library).flatMap(([section, subsections]) =>
  Object.entries(subsections).flatMap(([subsection, subitems]) =>
    Object.entries(subitems).flatMap(([subitem, found]) =>
      found.map(([hiddenTrouble, level, standard]) => ({
        section,
        subsection,
        subitem,
        hiddenTrouble,
        level,
        standard,
      })),
    ),
  ),
)
const told = {
  quality: [
    '现场与图纸不符，请按图整改。',
    '样板段验收时发现，其余部位一并检查。',
    '表面观感差，影响下道工序。',
  ],
  secure: [
    '巡查时发现，请立即处理并拍照回复。',
    '夜间照明不足，存在较大风险。',
    '昨日已口头提醒，仍未处理。',
  ],
}
/**
 * Three scenes for each family, as there are three texts above: the same remainder picks from
 * both.
 */
const scenes = { quality: ['rebar', 'crack', 'pour'], secure: ['edge', 'box', 'scaffold'] } as const

for (const family of ['quality', 'secure'] as const) {
  // Counts down from 25 days ago to today, so that pushing leaves the newest of each family last.
  for (let at = 25; at >= 0; at--) {
    // The same remainder picks the state and the area, so each state stays with one area: 25 gives
    // DSH and 2号楼. The fifth area gets no sample.
    const state = states[at % 4] ?? 'DZG'
    // Author and rectifier swap after every four: 24 and 25 are raised by the manager, 20 to 23 by
    // the carpenter. The rectifier comes from here, not from the area.
    const [authorId, zgrUserId] = Math.floor(at / 4) % 2 ? [carpenter, manager] : [manager, carpenter]
    const { id: areaId, zrrUserId, tzrUserId, companyId } = dutyAreas[at % 4]!
    const scene = scenes[family][at % 3]!
    const raised = ago({ days: at, hours: 3 + (at % 4) })
    inspections.push({
      id: nextId(),
      family,
      projectId: '2001',
      areaId,
      authorId,
      zrrUserId,
      zgrUserId,
      tzrUserId,
      zrCompany: companyId,
      description: told[family][at % 3]!,
      pics: Array.from({ length: (at % 4) + 1 }, (_, number) => photoOf(scene, at + number + 1)),
      timeLimit: timeText(raised + 3 * 86_400_000).slice(0, 10),
      isScene: at % 5 ? 'Y' : 'N',
      addr: at % 6 === 5 ? '' : '浙江省杭州市西湖区云栖路108号',
      at: raised,
      state,
      about: family === 'quality' ? natures[at % natures.length]! : hazards[at % hazards.length]!,
      rectified:
        state === 'DZG'
          ? undefined
          : { id: nextId(), description: '已按要求整改完成。', pics: [photoOf(scene, at + 9)] },
      reviewed:
        state === 'SHTG'
          ? { description: '整改到位，同意销项。', pics: [] }
          : state === 'SHBTG'
            ? { description: '照片看不清整改部位，请重新整改。', pics: [] }
            : undefined,
    })
  }
}
