import { readdir } from 'node:fs/promises'

/**
 * What each file of a folder exports, by its name. Tests beside them are left out, and so is, with a word, a file
 * that doesn't load: a colleague may be in the middle of it.
 */
export async function modulesIn<T>(
  folder: 'answers' | 'controls' | 'site/menu' | 'site/models',
): Promise<[name: string, module: T][]> {
  const at = new URL(`./${folder}/`, import.meta.url)
  const files = (await readdir(at)).filter((name) => /^[^.]+\.ts$/.test(name)).sort()
  const found = files.map(async (file): Promise<[string, T][]> => {
    try {
      return [[file.slice(0, -3), (await import(new URL(file, at).href)) as T]]
    } catch (failure) {
      console.error(`server/${folder}/${file} does not load, its part of the site is missing:`, failure)
      return []
    }
  })
  return (await Promise.all(found)).flat()
}
