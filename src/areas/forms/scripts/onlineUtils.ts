import { toast } from '@/platform/feedback'
import { isInner, push, redirect, relaunch, switchTab, type OpenPage } from '@/platform/pages'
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

/** What nobody does by opening a form, and no script in their name. */
const forbidden = Object.values({
  account: [
    'app-api/auth',
    'app-api/user/save',
    'appUserHistory',
    'user/updatePassword',
    'users/editdata',
    'user-real-name-auth/save',
    'perfectInformationSave',
    'adminPerfectInformationSave',
    'upload-update-pic',
    'userFlowCareBind',
    'userRemoveBindFlowCare',
  ],
  rights: [
    'project-user/save-user-menu',
    'community-user/addAdmin',
    'community-user/deleteAdmin',
    'community-user/adminSave',
    'community/change',
    'community/needApplyOn',
    'project-company/update',
    'project-company-dept/save',
    'project-company-dept/update',
    'project-personnel/update',
    'projectCheckSetting/update',
    'updateSubcontractingCheck',
    'file/link',
    'file/share',
    'users/bot/edit',
    'plan/permission/update',
    'plan/transfer',
  ],
  // A design can lead to the page of the approval instead.
  decisions: [
    'examineRecord/auditExamine',
    'inspection/to-examine',
    'community-user-apply/checkCommunityUserApply',
    'community-user/save',
    'exitCommunity',
    'outsite-batch',
  ],
  // Whole families: chats with their 待办, the assistant, and the questions that it is asked again and again.
  conversations: ['dialog', 'ai', 'task/sch'],
})
  .flat()
  .map((place) => place.toLowerCase().split('/'))

/**
 * Servers, and what stands before them, differ in how they read marks, dots and double slashes. So whatever has the words
 * of such a place, one after another, may lead there.
 */
function isForbidden(url: string) {
  const { pathname } = new URL(url, location.origin)
  let [before, way] = ['', pathname]
  while (way !== before) {
    before = way
    way = way.replace(/%([0-7][\da-f])/gi, (_mark, code: string) => String.fromCharCode(parseInt(code, 16)))
  }
  const words = way.toLowerCase().split(/[^\w-]+/)
  return forbidden.some((place) => {
    let at = -1
    return place.every((word) => (at = words.indexOf(word, at + 1)) >= 0)
  })
}

/** Its own design says what people see of a record, so it may lead to the approval as well. */
const approval = '/pages_examine/erpDetail?'

/** A script leads elsewhere once after each tap, or it could bury the phone in pages. A reload is no tap. */
let mayLead = navigator.userActivation?.hasBeenActive ?? true
for (const moment of ['pointerdown', 'keydown'])
  window.addEventListener(moment, () => (mayLead = true), { capture: true, passive: true })

/** What scripts know without a call. */
export const knowledge: ScriptHost['tools'] = {
  'onlineUtils.getUserInfo': getUserInfo,
  'onlineUtils.getDeviceInfo': () => ({ origin: 'app', vueVersion: '3' }),
}

/** What every script of a page can do. It reaches our servers and nothing else. */
export const onlineUtils = (page?: OpenPage): ScriptHost['tools'] => ({
  ...knowledge,
  async 'onlineUtils.request'(
    url: string,
    method = 'GET',
    data: unknown = {},
    header: Record<string, string> = {},
  ) {
    if (/^\s*([a-z][a-z\d+.-]*:|[/\\]{2})/i.test(url)) throw '只能请求本系统的接口'
    if (isForbidden(url)) throw '表单不能代替您进行这项操作'
    // A wrong header or any file can answer that the login is over. The app will hear of a true end by its own calls.
    const options = { load: false, raw: true }
    const reads = method.toUpperCase() === 'GET'
    const reply = await request({ url, method, data, header, options, reads })
    if (reply?.code !== 200 && reply?.code !== 0) throw reply?.msg ?? ''
    return withoutTokens(reply)
  },
  'onlineUtils.route'(url?: string, type: keyof typeof ways = 'navigateTo') {
    if (!url || !mayLead || !page?.visible) return
    mayLead = false
    const isClosed = isInner(url) && !url.startsWith(approval)
    if (isClosed || !(ways[type] ?? push)(url)) toast('暂无此页面')
  },
  'onlineUtils.toast'(text: string, _type?: string, duration = 3000) {
    toast(String(text), { duration })
  },
})
