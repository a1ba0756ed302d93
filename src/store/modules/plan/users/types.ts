/** A person of the plan server, as lists and avatars show them. */
export interface UserBasic {
  userId: number
  nickname?: string | null
  /** An address ending in "/avatar.png" means that there is no picture. */
  userimg?: string | null
  email?: string | null
  online?: boolean
  /** When they were online last. */
  lineTime?: string | null
  bot?: number | boolean
  departmentName?: string | null
  profession?: string | null
  disableTime?: string | null
  deleteTime?: string | null
  /** When the record was fetched, in Unix seconds. */
  _time?: number
}

/** The plan server's record of whoever is signed in; forms read its further fields from storage. */
export interface PlanUserInfo {
  id: number
  name: string
  token: string
  isAdmin?: boolean
  /** Role words; "admin" marks an administrator. */
  identity?: readonly string[]
  projectId?: string
  projectName?: string
  /** The same as `id` and `name`, for those who read it as a basic record. */
  userId?: number
  nickname?: string
  userimg?: string
  email?: string
  organizeId?: string
  organizeIdList?: readonly string[]
  departmentId?: string
  positionIds?: readonly { id: string }[]
  roleIds?: readonly string[]
  groupIds?: readonly string[]
  signImg?: string
}

/** What the plan server lets its administrators set. */
export interface SystemConfig {
  /** The largest file, in megabytes. */
  file_upload_limit?: number
  /** When a new task begins and ends. */
  task_default_time?: readonly [start: string, end: string]
}

export interface KeyboardSettings {
  screenshot_key: string
  /** What sends a message: a button, or the enter key. */
  send_button_app: string
  send_button_desktop: string
}
