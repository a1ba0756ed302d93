/*
 * Binds the /ws path to planSocket in the channel table.
 */
import { planSocket } from '../planSocket.ts'
import { channels as table } from '../answers.ts'

export const channels = table({ '/ws': planSocket })
