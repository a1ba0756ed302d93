/*
 * Invitations to a project or a company: codes that are scanned, and the same texts sent in a chat.
 */
import { scanCode } from '@/platform/device'
import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { qrcodeCompany, qrcodeInfo, quickMarkInfo } from '@/utils/api/joinCodes'
import { stillHere } from '@/utils/app'

export interface Invitation {
  /** To a company, to a project, or to one company of a project. */
  kind: 'company' | 'project' | 'quickMark'
  /** What the server knows the invitation by. */
  key: string
  /** What a company's link says besides. */
  commentId?: string
  projectCompanyType?: string
  projectcompanyId?: string
}

const invalid = '该二维码无效'

/** An invitation's link keeps its query behind the #, where a URL parser doesn't look. */
function readLink(link: string): Invitation {
  const value = (name: string) => {
    const at = link.indexOf(`${name}=`)
    return at < 0 ? undefined : link.slice(at + name.length + 1).split('&')[0]
  }
  const [, first] = /[?&]([^=]+)=/.exec(link) ?? []
  if (first !== 'objKey') return { kind: 'project', key: value('key') ?? '' }
  return {
    kind: 'company',
    key: value('objKey') ?? '',
    commentId: value('commentId'),
    projectCompanyType: value('projectCompanyType'),
    projectcompanyId: value('projectcompanyId'),
  }
}

function readQuickMark(text: string): Invitation {
  let mark: unknown
  try {
    mark = JSON.parse(text)
  } catch {
    throw '识别失败，请重试'
  }
  const key = typeof mark === 'object' && mark && 'key' in mark ? mark.key : undefined
  if (typeof key !== 'string' || !key.includes('ProjectQuickMark')) throw invalid
  return key.startsWith('http') ? readLink(key) : { kind: 'quickMark', key }
}

/**
 * Reads the text of an invitation, or throws what is wrong with it in a sentence for people. A link that isn't
 * written in lower case is none of ours: it is passed over without a word.
 */
export function readInvitation(text: string): Invitation | undefined {
  const isLink = /^https?:\/\//i.test(text)
  if (isLink && !text.startsWith('http')) return undefined
  const invitation = isLink ? readLink(text) : readQuickMark(text)
  // Dots would lead the lookup to another address.
  if (['', '.', '..'].includes(invitation.key)) throw invalid
  return invitation
}

const forms = {
  company: [qrcodeCompany, '/pages/circle/ManualAddition/CodeInfoS'],
  project: [qrcodeInfo, '/pages/circle/ManualAddition/newCodelnfo'],
  quickMark: [quickMarkInfo, '/pages/circle/ManualAddition/CodeInfo'],
} as const

/** Opens the form that joins what the text invites to. Rejects with what is wrong with it. */
async function openInvitation(text: string): Promise<void> {
  const invitation = readInvitation(text)
  if (!invitation) return
  const { kind, key, ...more } = invitation
  const [lookUp, form] = forms[kind]
  const here = stillHere()
  const { code, data } = await lookUp(key)
  if (code === 200 && here()) push(form, { data, ...more })
}

let scanning = false

/** Scans an invitation and opens the form that joins what it invites to, or says what is wrong with it. */
export async function scanInvitation(): Promise<void> {
  if (scanning) return
  scanning = true
  try {
    const text = await scanCode('qr')
    if (text) await whileLoading(openInvitation(text))
  } catch (failure) {
    toast(reasonOf(failure))
  } finally {
    scanning = false
  }
}
