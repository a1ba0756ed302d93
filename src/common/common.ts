/* The calls about accounts: signing in, passwords, real names, whom one follows. */
import { platformID, token, type UserInfo } from '@/session'
import { realNameState } from '@/utils/api/account'
import type { PageRequest, RecordPage } from '@/utils/api/paging'
import { get, path, post, read, request } from '@/utils/request'

/** What a passed captcha proves to the server that asked for it. */
export interface CaptchaProof {
  captchaVerification?: string
  ticket?: string
}

/** Sends an SMS code to a phone. */
export const SendCode = (mobile: string, proof?: CaptchaProof) =>
  post('/app-api/user/v3/sendCod', { mobile, ...proof })

/** Resolves when the SMS code is the one that was sent. */
export const ModifyPassword = (ask: { mobile: string; code: string }) =>
  read.post('/app-api/user/verifyCode', ask)

export interface Login {
  token: string
}

/** Registers an account. */
export const logon = (account: { mobile: string; loginPwd: string; platformID?: number }) =>
  post<Login>('/app-api/user/save', account)

interface Credentials extends CaptchaProof {
  mobile: string
  /** The push client of this phone. */
  clientId?: string
  platformID?: number
}
interface PasswordLogin extends Credentials {
  type: 'password'
  password: string
}
interface CodeLogin extends Credentials {
  type: 'verificationCode'
  code: string
}

/** Signs in. */
export const Modi = (login: PasswordLogin | CodeLogin) => post<Login>('/app-api/auth/login', login)

/** Signs in with what the phone's operator says of its number. */
export const phoneLogin = (operator: { access_token: string; openid: string }) =>
  post<Login>('/app-api/auth/phoneLogin', operator)

/** Sets a new password. */
export const word = (ask: { mobile: string; loginPwd: string }) => post('/app-api/user/updatePassword', ask)

/** Somebody as their ID card and their face tell them. */
export interface RealNameRecord {
  name: string
  /** 1 a man, 2 a woman, 0 unknown. */
  gender: number
  nation: string
  address: string
  idCardNo: string
  /** Addresses of the photos: both sides of the card, and the face. */
  idCardFront: string
  idCardBack: string
  avater: string
}

const realNameSave = '/app-api/user-real-name-auth/save'

/** Verifies somebody who registers. */
export const doAuthentication = (record: RealNameRecord & { mobile?: string; type: 'registerReal' }) =>
  post<UserInfo>(realNameSave, record)

/** Verifies whoever is signed in. */
export const anotherApiCall = (record: RealNameRecord & { type: 'loginReal'; platformID?: number }) =>
  request<UserInfo>({
    url: realNameSave,
    method: 'POST',
    data: record,
    header: { Authorization: token() },
  })

/** 200 when the user has proved who they are, else 99. */
export const NameState = async () => ((await realNameState()).code === 200 ? 200 : 99)

/** Adds a worker to a project; the answer is their id. */
export const addProject = (worker: object) => post<string>('/project-api/project-personnel/save', worker)

/** Adds a worker whom an administrator has entered. */
export const adminSave = (worker: object) => post('/app-api/community-user/adminSave', worker)

/** Follows somebody; the answer is how many do now. */
export const save = (ask: { toId: string }) =>
  post<number>('/app-api/user-follow/save', { ...ask, platformID })

/** No longer follows somebody; the answer is how many still do. */
export const deletes = (userId: string) => get<number>(path`/app-api/user-follow/unfollow/${userId}`)

/** Marks a message of the community as read. */
export const ToRead = (id: string) => get(path`/app-api/message/updateStatusToRead/${id}`)

/** A comment of the user's, with the post below which it stands. */
export interface OwnComment {
  postId: string
  postContent: string
  /** The post's pictures: a list of addresses, as JSON text. */
  picUrl: string
  commentContent: string
  createTime: string
}

/** One's own comments. */
export const ContentList = (ask: PageRequest) =>
  read.post<RecordPage<OwnComment>>('/app-api/post-comment/comment_list', ask)
