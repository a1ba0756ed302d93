import { version } from '../../../package.json'
import { fetchFile, nameInAddress, NoReply } from '../network'
import { fetchNewer } from '../offline'
import { handOver } from './documents'

const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number)

/** The installed version: its name, and the number that grows with each one. */
export const appVersion = { name: version, code: major * 1000 + minor * 100 + patch }

/**
 * Starts a newer build of the app. Where there is none, it downloads the package that the server names, and hands it to
 * the phone to install; that must come over a safe connection, or from this machine. Rejects when it didn't come whole.
 */
export async function installUpdate(
  address: string,
  options: { onProgress?: (done: number, whole: number) => void; signal?: AbortSignal } = {},
): Promise<void> {
  const isThere = await fetchNewer()
  if (options.signal?.aborted) throw new NoReply('aborted')
  if (isThere) return location.reload()
  const { protocol, hostname } = new URL(address, location.href)
  const here = ['localhost', '127.0.0.1'].includes(hostname) || hostname.endsWith('.localhost')
  if (protocol !== 'https:' && !here) throw new Error('更新地址不安全，已停止下载')
  const file = await fetchFile({ url: address, silence: 30_000, ...options })
  handOver(new File([file], nameInAddress(address)))
}
