import { usePage } from '@/platform/pages'

/** Members may be allowed to read who belongs to a project. Nothing there is theirs to add, set or edit. */
export function isReader(): boolean {
  const page = usePage()
  const reads = page.query.identity === '2'
  if (reads) page.bar.buttons = []
  return reads
}
