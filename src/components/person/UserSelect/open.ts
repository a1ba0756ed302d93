import { openOverlay } from '@/platform/overlay'
import type { UserOptions, Who } from './choice'
import UserSheet from './UserSheet.vue'

/**
 * Asks whom to choose, beginning with those who are chosen; no answer when the sheet is closed. `submit` takes the
 * choice while the sheet is still open, and keeps it open by rejecting.
 */
export const chooseUsers = (
  options: UserOptions,
  chosen: readonly Who[] = [],
  submit?: (chosen: readonly Who[]) => unknown,
): Promise<readonly Who[] | undefined> =>
  openOverlay<readonly Who[]>(UserSheet, { options, chosen, submit, found: new Map() }).result
