import type { TagType } from 'vant'
import {
  qualityCompant,
  qualityDSH,
  qualityDZG,
  qualityDetail,
  qualityList,
  qualityTJ,
  qualityTextarea,
  secureCompant,
  secureDSH,
  secureDZG,
  secureDetail,
  secureList,
  secureTJ,
  secureTextarea,
  type InspectionRecord,
} from '@/utils/api/inspections'

/** A filter's choice. A value that isn't there is left out of the query. */
interface Choice {
  text: string
  value?: string
}

interface Filter {
  field: 'zbxz' | 'level' | 'zgStatus'
  options: readonly Choice[]
}

interface Family {
  /** What its list is called. */
  title: string
  counts: typeof qualityTJ
  areas: typeof qualityTextarea
  list: typeof qualityList
  filters: readonly Filter[]
  /** What a row is about, beside its area. */
  subject: (row: InspectionRecord) => string | undefined
  /** Where a new one is raised. */
  add: string
  /** The page of a row, by its state. */
  pages: Readonly<Record<string, string>>
  detail: typeof qualityDetail
  companies: typeof qualityCompant
  rectify: typeof qualityDZG
  review: typeof qualityDSH
}

const same = (...texts: string[]) => texts.map((text) => ({ text, value: text }))
const states = (all: Choice, passed: string): Filter => ({
  field: 'zgStatus',
  options: [
    all,
    { text: '待整改', value: 'DZG' },
    { text: '待审核', value: 'DSH' },
    { text: passed, value: 'SHTG' },
    { text: '不通过', value: 'SHBTG' },
  ],
})

/** Servers have two words for it. */
const rejected = (page: string) => ({ 未通过: page, 不通过: page })

/** What tells quality inspections and safety inspections apart. */
export const families = {
  quality: {
    title: '质量巡检',
    counts: qualityTJ,
    areas: qualityTextarea,
    list: qualityList,
    filters: [
      { field: 'zbxz', options: [{ text: '全部指标', value: '' }, ...same('行为指标', '实体指标')] },
      states({ text: '全部状态', value: '' }, '通过'),
    ],
    subject: ({ sszy }) => sszy,
    add: '/pages/applications/qualityaddMain/index',
    pages: {
      待整改: '/pages/applications/qualityDZG/index',
      待审核: '/pages/applications/qualityDSH/index',
      已通过: '/pages/applications/qualitySHTG/index',
      ...rejected('/pages/applications/qualitySHTG/index'),
    },
    detail: qualityDetail,
    companies: qualityCompant,
    rectify: qualityDZG,
    review: qualityDSH,
  },
  secure: {
    title: '安全巡检',
    counts: secureTJ,
    areas: secureTextarea,
    list: secureList,
    filters: [
      { field: 'level', options: [{ text: '全部等级' }, ...same('一般', '重大')] },
      states({ text: '全部状态' }, '已通过'),
    ],
    subject: ({ hiddenTrouble }) => hiddenTrouble,
    add: '/pages/applications/secureaddMain/index',
    pages: {
      待整改: '/pages/applications/secureDetail/index',
      待审核: '/pages/applications/secureDSHdetail/index',
      已通过: '/pages/applications/secureSHDetail/index',
      ...rejected('/pages/applications/secureSHDetail/index'),
    },
    detail: secureDetail,
    companies: secureCompant,
    rectify: secureDZG,
    review: secureDSH,
  },
} satisfies Record<string, Family>

export type FamilyName = keyof typeof families

const tagTypes: Record<string, TagType | 'violet'> = {
  行为指标: 'danger',
  实体指标: 'warning',
  重大: 'danger',
  一般: 'warning',
  待审核: 'primary',
  待整改: 'default',
  未通过: 'violet',
  不通过: 'violet',
  已通过: 'success',
}

/** The tags of a row; a value that has none shows nothing. */
export const tagsOf = ({ zbxz, level, zgStatusTxt }: InspectionRecord) =>
  [zbxz, level, zgStatusTxt].flatMap((text) => {
    const type = text && Object.hasOwn(tagTypes, text) ? tagTypes[text] : undefined
    return text && type ? { text, type } : []
  })
