import { isUnit } from '@/utils/api/personnelDicts'
import type { Placement } from './placement'

/** What a worker's ID card says, with the addresses of its two pictures. */
export interface WorkerCard {
  personnelName: string
  idCardNo: string
  nationName: string
  address: string
  /** 1 a man, 2 a woman, 0 unknown. */
  gender: number
  idCardType: string
  idCardFront: string
  idCardBack: string
}

/** What an administrator fills in for a worker. */
export interface WorkerDraft extends Placement {
  phoneNo: string
  /** The address of the face photo. */
  avater: string
}

/** By the calendar: months and days don't count. */
export const ageOf = (idCardNo: string, year = new Date().getFullYear()) =>
  year - Number(idCardNo.slice(6, 10))

/** The part of an address that the site platform knows a picture by. */
const onSite = (address: string) => address.slice(Math.max(0, address.indexOf('/smartsite')))

/** What was filled in, as both servers' calls want it. */
export const filledIn = ({
  deptId,
  postName,
  eduLevel,
  politicsType,
  maritalStatus,
  photos,
  avater,
}: WorkerDraft) => ({
  ...{ deptId, postName, avater },
  // Left out where nothing was chosen.
  ...{ eduLevel: eduLevel || undefined, politicsType: politicsType || undefined },
  maritalStatus: maritalStatus || undefined,
  workerProtocolUrl: JSON.stringify(photos),
})

/** A new worker, as the personnel of a project are kept. */
export const projectPersonnel = (
  card: WorkerCard,
  draft: WorkerDraft,
  { projectId, companyType, year }: { projectId?: string; companyType?: string; year?: number },
) => ({
  ...card,
  ...filledIn(draft),
  ...{ projectId, companyId: draft.projectCompanyId, phoneNo: draft.phoneNo },
  headPicUrl: onSite(draft.avater),
  age: ageOf(card.idCardNo, year),
  // Those who manage, and those who labour.
  personnelType: isUnit(companyType) ? 'M' : 'L',
  ...{ idCardType: '居民身份证', hasBadMedicalHistory: 'N', isSpecialOperation: 'N' },
})
