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
 * Logins are made and ended there. A server reads an address like this: its marks first, then the way it takes. Some
 * leave out what follows a semicolon.
 */
function leadsToLogin(url: string) {
  const pathOf = (text: string) => new URL(text, location.origin).pathname
  const read = decodeURIComponent(pathOf(url)).replace(/;[^/\\]*/g, '')
  const way = pathOf(read.replace(/[/\\]+/g, '/'))
  return /\/app-api\/auth(\/|$)/i.test(way)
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
    return withoutTokens(await request({ url, method, data, header, options: { load: false } }))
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
