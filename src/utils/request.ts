import { hideLoading } from '@/platform/feedback'
import { http, NoReply, upload, type Upload } from '@/platform/network'
import { erpToken, forThisLogin, refuseLogin, token } from '@/session'
import { adurl, aiUrl, apiAddr, baseURL, erpURL, oaURL, planURL, qiyeUrl } from '@/settings'

/** What every server answers. Success is `code` 200 or 0; any other comes with a `msg` for the user. */
export interface ApiResult<T = unknown> {
  code: number
  msg: string
  data: T
}

export interface RequestOptions {
  /** Hands over any reply, whatever its `code`, and leaves the login alone. */
  raw?: boolean
  /** A failed connection takes a loading indicator away; false leaves it. */
  load?: boolean
}

export interface RequestDescription {
  /** A full address, or a path, whose beginning tells the server. */
  url: string
  method?: string
  data?: unknown
  header?: Record<string, string>
  options?: RequestOptions
  /** It changes nothing at the server: a lost one has done nothing, and may be sent again. */
  reads?: boolean
}

/** The beginning of a path, its server, and what stands there for that beginning. */
const servers: [prefix: string, server: string, sent: string][] = [
  ['/erp-api/', erpURL, '/erp-api/'],
  ['/oa-api/', oaURL, '/oa-api/'],
  ['/plan-api/', planURL, '/api/'],
  ['/ad-api/', adurl, '/'],
  ['/ai-api/', aiUrl, '/ai-api/'],
  ['/api/ai/', aiUrl, '/api/ai/'],
  ['/', baseURL, '/'],
]

/** Their callers read the `code` themselves. */
const extentsUrl = [
  '/api/play/start',
  '/api/play/stop',
  '/api/playback/start',
  '/api/playback/stop',
  '/api/gb_record/query',
  '/app-api/user/realNameState',
]

const ours = new Set(
  [baseURL, planURL, erpURL, oaURL, adurl, aiUrl, qiyeUrl, apiAddr].map((server) => new URL(server).origin),
)

/** Why a call fails that needs a login, while nobody is signed in. `<PageState>` leads to the login then. */
export const signInFirst = '请先登录'

/** Whether an address lies on one of our servers. The login goes nowhere else. */
export function isOurs(address: string): boolean {
  try {
    return ours.has(new URL(address, location.href).origin)
  } catch {
    return false
  }
}

function fullAddress(url: string): string {
  if (/^https?:\/\//i.test(url)) return url
  const [prefix, server, sent] = servers.find(([prefix]) => url.startsWith(prefix)) ?? ['', `${baseURL}/`, '']
  return server + sent + url.slice(prefix.length)
}

/** Ends the login when a server no longer knows it, by the `code` of a reply to a call that had the token. */
export function heedLogin(code: unknown) {
  if (code === 401 || code === 301) refuseLogin()
}

/**
 * Sends a request to its server and gives the whole reply, or rejects with a sentence for people. It belongs to
 * whoever is signed in: after the end of their login it never settles.
 */
export async function request<T = unknown>(description: RequestDescription): Promise<ApiResult<T>> {
  const { url, method, data, header, options, reads } = description
  const address = fullAddress(url)
  const headers: Record<string, string> = { ...header, 'Client-Type': 'app' }
  const forErp = url.startsWith('/erp-api/')
  const known = isOurs(address)
  const login = token()
  const erp = forErp ? await forThisLogin(erpToken()) : ''
  if (known) {
    headers['app-token'] = login
    if (forErp ? erp : login) headers.token = forErp ? erp : login
  }

  const sent = http({
    url: address,
    method,
    headers,
    data: data === 0 || data === '' ? undefined : data,
    reads,
  })
  const { status, body } = await forThisLogin(sent).catch((failure) => {
    if (options?.load !== false) hideLoading()
    throw failure
  })
  if (status !== 200) throw new NoReply('busy', false, `（${status}）`)

  const result = body as ApiResult<T>
  if (options?.raw) return result
  const code = result?.code
  // A call that lacked its token says nothing about the login.
  if (known && login && (!forErp || erp)) heedLogin(code)
  if (code === 200 || code === 0 || extentsUrl.some((part) => address.includes(part))) return result
  const msg = result?.msg ?? ''
  // Servers say it in their own terms.
  throw known && !login && /token/i.test(msg) ? signInFirst : msg
}

/** Sends a file with its own address and headers, and gives the whole reply, or rejects with a sentence for people. */
export async function sendFile<T = unknown>(file: Upload): Promise<ApiResult<T>> {
  const { body } = await forThisLogin(upload(file))
  const result = body as ApiResult<T> | null
  // Some servers write it as a text.
  const code = Number(result?.code ?? NaN)
  if (file.headers) heedLogin(code)
  if (code !== 200 && code !== 0) throw result?.msg || '上传失败，请重试'
  return result!
}

const by =
  (method: string, reads: boolean) =>
  <T = unknown>(url: string, data?: unknown, options?: RequestOptions) =>
    request<T>({ url, method, data, options, reads })

/** They write, also some GETs: a server changes something, and a lost one may have done it all the same. */
export const get = by('GET', false)
export const post = by('POST', false)

/** They change nothing, or make what nobody knows of without the reply, such as the key of an invitation. */
export const read = { get: by('GET', true), post: by('POST', true) }

/** Encodes what is filled into an address: path`/app-api/company/info/${id}`. */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]): string =>
  String.raw({ raw: texts }, ...values.map(encodeURIComponent))
