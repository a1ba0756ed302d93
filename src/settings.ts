import { operatorOf } from './operator'

/** Where the phone reaches what a server names by its own address. */
export const reached = new Map<string, string>()

/*
 * The servers by their role. Each is a build-time setting: an address, or a path under which the app's own web server
 * reaches it, followed by the server's own address where phones can't use that. Without one, the app's own origin
 * answers, which is where the sample site stands.
 */
function server(setting = ''): string {
  const [address, own] = setting.split(' ')
  const url = new URL(address || '/', location.origin).href.replace(/\/+$/, '')
  if (own) reached.set(own, url)
  return url
}

/** Users, projects, companies, communities, site supervision and photo uploads. */
export const baseURL = server(import.meta.env.VITE_BASE_URL)

/** One and the same server mostly has all these roles. */
const plan = import.meta.env.VITE_PLAN_URL
/** Plans, tasks and messages. */
export const planURL = server(plan)
/** Low-code forms and their approvals. */
export const erpURL = server(import.meta.env.VITE_ERP_URL || plan)
/** Office approvals. */
export const oaURL = server(import.meta.env.VITE_OA_URL || plan)
/** Advertising, and the gateway to the site's cameras. */
export const adurl = server(import.meta.env.VITE_AD_URL || plan)
/** The assistant. */
export const aiUrl = server(import.meta.env.VITE_AI_URL || plan)
/** Safety trainings. */
export const qiyeUrl = server(import.meta.env.VITE_TRAINING_URL)
/** Instant messaging, by HTTP and by websocket. */
export const apiAddr = server(import.meta.env.VITE_IM_API_URL)
export const wsAddr = server(import.meta.env.VITE_IM_WS_URL).replace(/^http/, 'ws')

/** Outside services that read ID cards and business licences and compare faces, and the code they know the app by. */
export const cardURL = server(import.meta.env.VITE_CARD_URL)
export const licenceURL = server(import.meta.env.VITE_LICENCE_URL)
export const faceURL = server(import.meta.env.VITE_FACE_URL)
export const cloudCode = import.meta.env.VITE_CLOUD_CODE ?? ''

/** What the map provider knows the app by when the main server asks it. */
export const mapKey = import.meta.env.VITE_MAP_KEY ?? ''

export const { callNumber } = operatorOf(import.meta.env)

/** The form for the users' opinions, at an outside service. */
export const feedbackURL =
  import.meta.env.VITE_FEEDBACK_URL || `${location.origin}/static/htmls/feedback.html`

/** The web page that an invitation's link leads to; the app itself only reads the link. */
export const inviteURL = server(import.meta.env.VITE_INVITE_URL)

/** Where the smart helmets tell their places, and the web page that calls one of them. */
export const helmetSocketUrl =
  import.meta.env.VITE_HELMET_SOCKET_URL || `${location.origin.replace('http', 'ws')}/helmet/ws`
export const helmetCallPageUrl =
  import.meta.env.VITE_HELMET_CALL_URL || `${location.origin}/helmet/web-view.html`
