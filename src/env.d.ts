declare module 'virtual:firstPage' {
  import type { Component } from 'vue'

  const loaders: Record<string, () => Promise<{ default: Component }>>
  export default loaders
}

declare module 'virtual:pages' {
  import type { Component } from 'vue'

  const loaders: Record<string, () => Promise<{ default: Component }>>
  export default loaders
}

/**
 * What a company sets in `.env.local` before it builds the app. A server is an address (`https://plan.example.com`), or
 * the path under which the app's own web server reaches it (`/plan`). There, the server's own address follows, by which it
 * names its pictures: `/plan http://10.0.0.5:8093`.
 */
interface ImportMetaEnv {
  /** The main server: people, projects, companies, communities, the site's supervision, photos. */
  readonly VITE_BASE_URL?: string
  /** Plans, tasks and messages. */
  readonly VITE_PLAN_URL?: string
  /** Forms of the office. Like the next three, it is the plan server unless it is set. */
  readonly VITE_ERP_URL?: string
  /** Approvals of the office. */
  readonly VITE_OA_URL?: string
  /** Data cards, and the gateway to the cameras. */
  readonly VITE_AD_URL?: string
  /** The assistant. */
  readonly VITE_AI_URL?: string
  /** Safety trainings. */
  readonly VITE_TRAINING_URL?: string
  /** Private chats: their server, and its websocket. */
  readonly VITE_IM_API_URL?: string
  readonly VITE_IM_WS_URL?: string
  /** Services that read ID cards and business licences and compare faces, and the code they know the app by. */
  readonly VITE_CARD_URL?: string
  readonly VITE_LICENCE_URL?: string
  readonly VITE_FACE_URL?: string
  readonly VITE_CLOUD_CODE?: string
  /** Draws the map and finds places (`platform/device/map/provider.ts`). */
  readonly VITE_MAP_URL?: string
  /** The key for the map service that the servers ask. */
  readonly VITE_MAP_KEY?: string
  /** The kind of puzzle that the main server sets at a login. */
  readonly VITE_CAPTCHA_TYPE?: string
  /** The web page that takes people's opinions. */
  readonly VITE_FEEDBACK_URL?: string
  /** The web page to which the code of an invitation leads. */
  readonly VITE_INVITE_URL?: string
  /** Smart helmets: the websocket that tells where they are, and the web page that calls one. */
  readonly VITE_HELMET_SOCKET_URL?: string
  readonly VITE_HELMET_CALL_URL?: string
  /* Who runs the app, as the legal texts name them, is set by what `operator.ts` lists. */
}
