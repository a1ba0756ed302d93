import type { CommunityMember } from '@/utils/api/members'
import type { FacePerson } from '@/utils/api/gates'

/** A worker, as the pages that hand faces to the gates pass them on. */
export interface FacePersonRow {
  personnelId: string
  name: string
  workRoleName: string
  /** The company. */
  departmentName: string
  /** The address of the face photo; empty without one. */
  avatar: string
}

export const rowOf = (member: CommunityMember): FacePersonRow => ({
  personnelId: member.id,
  name: member.personnelName,
  workRoleName: member.postName,
  departmentName: member.companyName,
  avatar: member.headPic ?? '',
})

export const entryOf = ({ personnelId, name, avatar }: FacePersonRow): FacePerson => ({
  userId: personnelId,
  userName: name,
  picture: avatar,
})

/** A gate can only learn a photo that a server holds. */
export const hasPhoto = ({ picture }: Pick<FacePerson, 'picture'>) => picture.includes('http')
