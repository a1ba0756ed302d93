/** A person of the plan server, as lists and avatars show them. */
export interface UserBasic {
  userId: number
  nickname?: string
  /** An address ending in "/avatar.png" means that there is no picture. */
  userimg?: string
  email?: string
  online?: boolean
  bot?: boolean | number
  disableTime?: string | null
  deleteTime?: string | null
  /** When the record was fetched, in Unix seconds. */
  _time?: number
}

/** A conversation. What the server sends beyond these fields is kept with it. */
export interface DialogRecord {
  id: number
  type?: 'user' | 'group'
  name?: string
  unread?: number
  markUnread?: number
  silence?: boolean | number
  mention?: number
  todoNum?: number
}

/** The person's membership of a project. */
export interface ProjectMembership {
  projectId?: string
  projectName?: string
  identityType?: string
  /** The project's community, once it is known. */
  commentId?: string
}

export interface ServiceNavItem {
  name: string
  path: string
  icon: string
  active_icon: string
  fontIcon: string
  typeNum: number
}
