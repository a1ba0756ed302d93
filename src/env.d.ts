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

interface ImportMetaEnv {
  readonly VITE_BASE_URL?: string
  readonly VITE_PLAN_URL?: string
  readonly VITE_ERP_URL?: string
  readonly VITE_OA_URL?: string
  readonly VITE_AD_URL?: string
  readonly VITE_AI_URL?: string
  readonly VITE_TRAINING_URL?: string
  readonly VITE_IM_API_URL?: string
  readonly VITE_IM_WS_URL?: string
  readonly VITE_CARD_URL?: string
  readonly VITE_LICENCE_URL?: string
  readonly VITE_FACE_URL?: string
  readonly VITE_CLOUD_CODE?: string
  readonly VITE_MAP_URL?: string
  readonly VITE_MAP_KEY?: string
  readonly VITE_CAPTCHA_TYPE?: string
  readonly VITE_FEEDBACK_URL?: string
  readonly VITE_INVITE_URL?: string
  readonly VITE_HELMET_SOCKET_URL?: string
  readonly VITE_HELMET_CALL_URL?: string
  /* `operator.ts` names those of the legal texts. */
}
