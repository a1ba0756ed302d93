import type { ProjectAdministrator } from '@/utils/api/administrators'

/** What is asked before somebody is an administrator no more: it may be the person who asks. */
export const questionOf = ({ isLoginId }: ProjectAdministrator) =>
  Number(isLoginId) === 1 ? '取消后，您自己也不能再进入权限设置。是否删除管理员' : '是否删除管理员'
