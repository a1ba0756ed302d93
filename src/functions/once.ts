/** Loads something once, however many ask for it. What failed is tried again by whoever needs it next. */
export function loadOnce<T>(load: () => Promise<T>): () => Promise<T> {
  let loading: Promise<T> | undefined
  return () =>
    (loading ??= load().catch((failure) => {
      loading = undefined
      throw failure
    }))
}

const seen = new Set<string>()

/** False the first time a key is named, true from then on. */
export function execMainCacheJudge(key: string): boolean {
  if (seen.has(key)) return true
  seen.add(key)
  return false
}
