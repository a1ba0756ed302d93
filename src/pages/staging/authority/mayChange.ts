import type { ProjectAdministrator } from '@/utils/api/administrators'

/** Nobody changes the permissions of the leader, or their own: they could lock themselves out, and all others. */
export const mayChange = ({ isLoginId, isLeader }: ProjectAdministrator) =>
  Number(isLoginId) !== 1 && Number(isLeader) !== 1
