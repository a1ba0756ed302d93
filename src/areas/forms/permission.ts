import type { FormPermission } from '@/services/records'

/** Whether somebody may see a field, by its full name. Without a permission they see all. */
export const maySee = (permission?: FormPermission) =>
  permission?.useFormPermission
    ? (name: string) => permission.formList.some(({ enCode }) => enCode === name)
    : undefined
