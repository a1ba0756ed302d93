import type { InjectionKey } from 'vue'
import type { OaFileRecord } from '@/utils/api/officeFiles'

/** What happens to a stored file that somebody takes out of a form. Without it the server deletes it at once. */
export const removal: InjectionKey<(file: OaFileRecord) => unknown> = Symbol('removal')
