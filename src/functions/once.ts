const seen = new Set<string>()

/** False the first time a key is named, true from then on. */
export function execMainCacheJudge(key: string): boolean {
  if (seen.has(key)) return true
  seen.add(key)
  return false
}
