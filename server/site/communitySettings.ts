/** What the administrators of a project's community have set. */
const settings = new Map<string, { needApply: number; showsPhones: boolean }>()

export function settingsOf(projectId: unknown) {
  const key = String(projectId)
  const known = settings.get(key) ?? { needApply: 0, showsPhones: true }
  settings.set(key, known)
  return known
}

/** A phone number, where a project shows those of its people. */
export const phoneIn = (projectId: string, mobile = '') => (settingsOf(projectId).showsPhones ? mobile : '')
