import { readdir } from 'node:fs/promises'

/** What each file of a folder exports, by its name. Tests beside them are left out. */
export async function modulesIn<T>(folder: 'answers' | 'controls'): Promise<[name: string, module: T][]> {
  const at = new URL(`./${folder}/`, import.meta.url)
  const files = (await readdir(at)).filter((name) => /^[^.]+\.ts$/.test(name)).sort()
  return Promise.all(
    files.map(
      async (file) => [file.slice(0, -3), (await import(new URL(file, at).href)) as T] as [string, T],
    ),
  )
}
