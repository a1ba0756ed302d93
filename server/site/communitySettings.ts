/** What the administrators of a project's community have set. */
interface Settings {
  needApply: number
  showsPhones: boolean
  /** Who reviews people who join, at the level of the project and at those of its companies; 1 means on. */
  adminCheck: number
  subcontractingCheck: number
}
const settings = new Map<string, Settings>()

export function settingsOf(projectId: unknown): Settings {
  const key = String(projectId)
  const known = settings.get(key) ?? {
    ...{ needApply: 0, showsPhones: true },
    ...{ adminCheck: 0, subcontractingCheck: 1 },
  }
  settings.set(key, known)
  return known
}

/** A phone number, where a project shows those of its people. */
export const phoneIn = (projectId: string, mobile = '') => (settingsOf(projectId).showsPhones ? mobile : '')
