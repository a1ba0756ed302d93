import { shallowRef } from 'vue'
import { usePagedList } from '@/composables/pagedList'
import { personnel, type CommunityMember } from '@/utils/api/members'

/** The members of a project, found by their names and those of their companies. */
export function useMembers(projectId: string) {
  const companyOrPerName = shallowRef('')
  const members = usePagedList<CommunityMember>(
    ({ number, size }) =>
      personnel({ projectId, companyOrPerName: companyOrPerName.value, pageNum: number, pageSize: size }),
    { of: companyOrPerName },
  )
  return { companyOrPerName, members }
}

/** A member as the lists show them. */
export const rowOf = (member: CommunityMember) => ({
  avatar: member.headPic,
  name: member.personnelName,
  workRoleName: member.postName || '暂无',
  companyName: member.companyName,
  departmentName: member.dept,
})
