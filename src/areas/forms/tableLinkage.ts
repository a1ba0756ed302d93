import type { TableSource } from '@/utils/api/formConf'

/** What the page gets on which rows are taken from elsewhere. Its parameters are filled. */
export interface TableLinkage {
  actionConfig: TableSource
  /** Records that the table has already, by the column that tells them apart. */
  present: unknown[]
}
