import {
  qualityAdd,
  qualityCPNR,
  qualityCompant,
  qualityPersonnel,
  qualitySSZY,
  qualityTextarea,
  qualityZBXZ,
  secureAdd,
  secureAllHidden,
  secureAllItemKVS,
  secureAllKVS,
  secureCompant,
  securePersonnel,
  secureSonKVS,
  secureTextarea,
  type DutyArea,
  type InspectionSaveRequest,
  type KeyValue,
} from '@/utils/api/inspections'
import type { FamilyName } from './families'

/** A new inspection while it is filled in, of either family. */
export const newInspection = () => ({
  areaId: '',
  zbxz: '',
  sszy: '',
  pcnr: [] as string[],
  section: '',
  subsection: '',
  subitem: '',
  hiddenTrouble: '',
  level: '',
  standard: '',
  description: '',
  pics: [] as string[],
  timeLimit: '',
  zrrUserId: '',
  zrCompany: '',
  zgrUserId: '',
  tzrUserId: '',
  isScene: 'Y' as 'Y' | 'N',
  /** A place that was chosen, and the one where the phone was. */
  addr: '',
  here: '',
})
export type InspectionForm = ReturnType<typeof newInspection>

/** A field whose options depend on the ones before it. */
interface Level {
  field: 'zbxz' | 'sszy' | 'pcnr' | 'section' | 'subsection' | 'subitem' | 'hiddenTrouble'
  /** Beside the first level of one question only. */
  label?: string
  options: (of: InspectionForm & { projectId: string }) => Promise<{ data: readonly object[] }>
}

interface FormKind {
  areas: typeof qualityTextarea
  people: typeof qualityPersonnel
  companies: typeof qualityCompant
  save: typeof qualityAdd
  levels: readonly Level[]
  /** What only this family sends. */
  about: (form: InspectionForm) => Partial<InspectionSaveRequest>
}

export const forms: Record<FamilyName, FormKind> = {
  quality: {
    areas: qualityTextarea,
    people: qualityPersonnel,
    companies: qualityCompant,
    save: qualityAdd,
    levels: [
      { field: 'zbxz', label: '指标性质', options: ({ projectId }) => qualityZBXZ(projectId) },
      {
        field: 'sszy',
        label: '所属专业',
        options: ({ projectId, zbxz }) => qualitySSZY({ zbxz, projectId }),
      },
      { field: 'pcnr', options: ({ projectId, zbxz, sszy }) => qualityCPNR({ projectId, zbxz, sszy }) },
    ],
    about: ({ zbxz, sszy, pcnr }) => ({ zbxz, sszy, pcnr: JSON.stringify(pcnr) }),
  },
  secure: {
    areas: secureTextarea,
    people: securePersonnel,
    companies: secureCompant,
    save: secureAdd,
    levels: [
      { field: 'section', label: '隐患信息', options: ({ projectId }) => secureAllKVS(projectId) },
      { field: 'subsection', options: ({ projectId, section }) => secureSonKVS({ projectId, section }) },
      {
        field: 'subitem',
        options: ({ projectId, section, subsection }) => secureAllItemKVS({ projectId, section, subsection }),
      },
      {
        field: 'hiddenTrouble',
        options: ({ projectId, section, subsection, subitem }) =>
          secureAllHidden({ projectId, section, subsection, subitem }),
      },
    ],
    about: ({ section, subsection, subitem, hiddenTrouble, level, standard }) => ({
      section,
      subsection,
      subitem,
      hiddenTrouble,
      level,
      standard,
    }),
  },
}

export const isIn = (list: readonly KeyValue[] | null | undefined, id: string) =>
  !!list?.some(({ value }) => String(value) === String(id))

/** A duty area brings its people and its company. Whom the project doesn't know is to be chosen by hand. */
export const dutyOf = ({ zrrUserId, zgrUserId, tzrUserId, companyId }: DutyArea) => ({
  zrrUserId,
  zgrUserId,
  tzrUserId,
  zrCompany: companyId,
})

export const requestOf = (
  family: FamilyName,
  projectId: string,
  form: InspectionForm,
): InspectionSaveRequest => ({
  projectId,
  areaId: form.areaId,
  ...forms[family].about(form),
  description: form.description,
  pics: JSON.stringify(form.pics),
  timeLimit: form.timeLimit,
  zrrUserId: form.zrrUserId,
  zgrUserId: form.zgrUserId,
  tzrUserId: form.tzrUserId,
  isScene: form.isScene,
  addr: form.addr || form.here,
  zrCompany: form.zrCompany,
})
