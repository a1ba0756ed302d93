import { toast } from '@/platform/feedback'
import { push, redirect, relaunch, switchTab } from '@/platform/pages'
import { personal } from '@/session'
import type { Project } from '@/store/modules/project'
import type { PlanUserInfo } from '@/store/modules/plan/users/types'
import { request } from '@/utils/request'
import type { ScriptHost } from './evaluator'

const ways = { navigateTo: push, redirectTo: redirect, reLaunch: relaunch, switchTab }

/** The person and their project, without what signs them in. */
function getUserInfo() {
  const { token: _, ...person } = personal.get<Partial<PlanUserInfo>>('userInfo') ?? {}
  const { projectName, projectId, projectUserId } = personal.get<Partial<Project>>('defaultProject') ?? {}
  return { ...person, projectName, projectId, projectUserId }
}

/** What every script can do. It reaches our servers and nothing else. */
export const onlineUtils: ScriptHost['tools'] = {
  'onlineUtils.getUserInfo': getUserInfo,
  'onlineUtils.getDeviceInfo': () => ({ origin: 'app', vueVersion: '3' }),
  async 'onlineUtils.request'(
    url: string,
    method = 'GET',
    data: unknown = {},
    header: Record<string, string> = {},
  ) {
    if (/^\s*([a-z][a-z\d+.-]*:|[/\\]{2})/i.test(url)) throw '只能请求本系统的接口'
    return request({ url, method, data, header, options: { load: false } })
  },
  'onlineUtils.route'(url?: string, type: keyof typeof ways = 'navigateTo') {
    if (url) (ways[type] ?? push)(url)
  },
  'onlineUtils.toast'(text: string, _type?: string, duration = 3000) {
    toast(String(text), { duration })
  },
}
