import { toast } from '@/platform/feedback'
import { push, redirect, relaunch, switchTab, type OpenPage } from '@/platform/pages'
import { personal } from '@/session'
import type { Project } from '@/store/modules/project'
import type { PlanUserInfo } from '@/store/modules/plan/users/types'
import { request } from '@/utils/request'
import type { ScriptHost } from './evaluator'

const ways = { navigateTo: push, redirectTo: redirect, reLaunch: relaunch, switchTab }

/** What signs the person in is none of a script's business, whichever call brings it. */
const withoutTokens = (value: unknown): unknown =>
  JSON.parse(JSON.stringify(value), (key, part: unknown) => (/toc?ken$/i.test(key) ? undefined : part))

/** The person and their project. */
function getUserInfo() {
  const person = personal.get<Partial<PlanUserInfo>>('userInfo')
  const { projectName, projectId, projectUserId } = personal.get<Partial<Project>>('defaultProject') ?? {}
  return withoutTokens({ ...person, projectName, projectId, projectUserId })
}

/**
 * Logins are made and ended at `/app-api/auth`. Servers, and what stands before them, differ in how they read marks, dots
 * and double slashes: whatever some of them could take for that place is none for a script.
 */
function leadsToLogin(url: string) {
  const { pathname } = new URL(url, location.origin)
  let [before, way] = ['', pathname]
  while (way !== before) {
    before = way
    way = way.replace(/%([0-7][\da-f])/gi, (_mark, code: string) => String.fromCharCode(parseInt(code, 16)))
  }
  return /\/app-api[^\w-](.*[^\w-])?auth([^\w-]|$)/is.test(way)
}

/** A script leads elsewhere once after each tap, or it could bury the phone in pages. A reload is no tap. */
let mayLead = navigator.userActivation?.hasBeenActive ?? true
for (const moment of ['pointerdown', 'keydown'])
  window.addEventListener(moment, () => (mayLead = true), { capture: true, passive: true })

/** What every script of a page can do. It reaches our servers and nothing else. */
export const onlineUtils = (page: OpenPage): ScriptHost['tools'] => ({
  'onlineUtils.getUserInfo': getUserInfo,
  'onlineUtils.getDeviceInfo': () => ({ origin: 'app', vueVersion: '3' }),
  async 'onlineUtils.request'(
    url: string,
    method = 'GET',
    data: unknown = {},
    header: Record<string, string> = {},
  ) {
    if (/^\s*([a-z][a-z\d+.-]*:|[/\\]{2})/i.test(url) || leadsToLogin(url)) throw '只能请求本系统的接口'
    // A wrong header or any file can answer that the login is over. The app will hear of a true end by its own calls.
    const options = { load: false, raw: true }
    const reads = method.toUpperCase() === 'GET'
    const reply = await request({ url, method, data, header, options, reads })
    if (reply?.code !== 200 && reply?.code !== 0) throw reply?.msg ?? ''
    return withoutTokens(reply)
  },
  'onlineUtils.route'(url?: string, type: keyof typeof ways = 'navigateTo') {
    if (!url || !mayLead || !page.visible) return
    mayLead = false
    if (!(ways[type] ?? push)(url)) toast('暂无此页面')
  },
  'onlineUtils.toast'(text: string, _type?: string, duration = 3000) {
    toast(String(text), { duration })
  },
})
