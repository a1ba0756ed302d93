const isTrial = (name: string) => name.startsWith('.opfs-sahpool-sync-check-')

/** Any file of the history; none before its first start. */
async function oldFile(): Promise<FileSystemFileHandle | undefined> {
  try {
    const root = await navigator.storage.getDirectory()
    const own = await (await root.getDirectoryHandle('.ChatHistory')).getDirectoryHandle('.opaque')
    for await (const entry of own.values()) if (entry.kind === 'file') return entry as FileSystemFileHandle
  } catch {
    return undefined
  }
}

/**
 * Before SQLite opens its files, it tries out a new one, for which a full phone has no room: all chats would seem lost.
 * A file that is there already does as well.
 */
export function tryWithOldFile() {
  if (!('FileSystemDirectoryHandle' in globalThis)) return
  const folder = FileSystemDirectoryHandle.prototype
  const { getFileHandle, removeEntry } = folder
  folder.getFileHandle = async function (name, options) {
    return (isTrial(name) && (await oldFile())) || getFileHandle.call(this, name, options)
  }
  folder.removeEntry = async function (name, options) {
    if (!isTrial(name) || !(await oldFile())) await removeEntry.call(this, name, options)
  }
}
