import { gatesOf, type Gate } from './gates.ts'
import { personOf, type Person } from './people.ts'
import {
  companyOf,
  departmentNamed,
  departments,
  projectCompanies,
  teamIn,
  type Department,
  type ProjectCompany,
} from './projectCompanies.ts'
import { firms, projectOf } from './projects.ts'
import { ago } from './time.ts'

/** A person's place in a project. Whatever the site tells of a project's people, it tells from here. */
export interface Membership {
  projectUserId: string
  projectId: string
  personId: string
  /** "1" runs the project, "0" is a guest, "2" sees their own records. */
  identityType: string
  /** In its community: 0 owns it, 1 administers it, 2 is a member. */
  role: 0 | 1 | 2
  company: ProjectCompany
  department: Department
  postName: string
  /** The kind of work; who works in the office has `office`. */
  trade: string
  joinedAt: number
  /** What the office wants to know beside; nothing until the member has told it. */
  about?: About
  /** Those that know the person's face. */
  gates: Set<Gate>
}

export type About = Record<
  'nation' | 'politicsType' | 'eduLevel' | 'maritalStatus' | 'workerProtocolUrl',
  string
>

/** What a form says of somebody. The dictionary has the peoples without their last character. */
export const readAbout = (form: Record<string, unknown>): About => ({
  nation: String(form.nation ?? form.nationName ?? '').replace('族', ''),
  politicsType: String(form.politicsType ?? ''),
  eduLevel: String(form.eduLevel ?? ''),
  maritalStatus: String(form.maritalStatus ?? ''),
  workerProtocolUrl: String(form.workerProtocolUrl ?? ''),
})

export const office = '管理人员'

export const memberships: Membership[] = []

export type Place = Pick<Membership, 'projectId' | 'personId' | 'company' | 'department' | 'postName'> &
  Partial<Membership>

let count = 4000
/** Gives somebody a place in a project. */
export function join(place: Place): Membership {
  const member = {
    identityType: '2',
    role: 2 as const,
    trade: place.postName,
    joinedAt: Date.now(),
    gates: new Set<Gate>(),
    ...place,
    ...teamIn(place.projectId, place),
    projectUserId: String(++count),
  }
  memberships.push(member)
  return member
}

/** Who has left, and when. */
export const departures: { member: Membership; at: number }[] = []

export function leave(member: Membership | undefined) {
  if (!member) return
  memberships.splice(memberships.indexOf(member), 1)
  departures.push({ member, at: Date.now() })
}

export const memberOf = (projectUserId: unknown) =>
  memberships.find((one) => one.projectUserId === String(projectUserId))
export const membershipsOf = (person: Person) => memberships.filter(({ personId }) => personId === person.id)
export const membersOf = (projectId: unknown) => {
  const project = projectOf(projectId)
  return memberships.filter((member) => member.projectId === project?.id)
}
export const membershipIn = (projectId: unknown, person: Person) =>
  membersOf(projectId).find(({ personId }) => personId === person.id)

/** Whether somebody may decide about the people of a project. */
export const administers = (person: Person, projectId: unknown) =>
  (membershipIn(projectId, person)?.role ?? 2) < 2

const chosen = new Map<string, string>()

/** The place of the person in the project that they have chosen; none while they belong to no project. */
export function currentMembership(person: Person): Membership | undefined {
  const own = membershipsOf(person)
  return own.find(({ projectId }) => projectId === chosen.get(person.id)) ?? own[0]
}

/** Makes another project of the person's the current one. Tells whether they belong to it. */
export function chooseProject(person: Person, projectId: string): boolean {
  const belongs = !!membershipIn(projectId, person)
  if (belongs) chosen.set(person.id, projectId)
  return belongs
}

/* Who was there when the site opened. */

type Row = [person: number, post: string, team: string, trade?: string]

const crew: Record<keyof typeof firms, Row[]> = {
  contractor: [
    [1, '项目经理', '项目部'],
    [2, '资料员', '项目部'],
    [6, '生产经理', '工程部'],
    [7, '技术负责人', '技术部'],
    [8, '安全总监', '安全部'],
    [9, '施工员', '工程部'],
    [10, '质量员', '质量部'],
    [12, '安全员', '安全部'],
    [15, '测量员', '技术部'],
    [16, '材料员', '物资部'],
    [23, '预算员', '商务部'],
    [25, '实习生', '技术部'],
  ],
  carpenters: [
    [11, '班组长', '木工班', '木工'],
    [3, '木工', '木工班'],
    [27, '木工', '木工班'],
    [36, '木工', '木工班'],
    [14, '班组长', '钢筋班', '钢筋工'],
    [18, '钢筋工', '钢筋班'],
    [30, '钢筋工', '钢筋班'],
    [33, '钢筋工', '钢筋班'],
    [22, '班组长', '瓦工班', '瓦工'],
    [13, '瓦工', '瓦工班'],
    [26, '瓦工', '瓦工班'],
    [35, '架子工', '架子班'],
  ],
  fitters: [
    [17, '班组长', '机电班', '电工'],
    [20, '塔吊司机', '设备班'],
    [21, '塔吊司机', '设备班'],
    [24, '电工', '机电班'],
    [29, '焊工', '机电班'],
    [31, '升降机司机', '设备班'],
    [19, '信号工', '设备班'],
  ],
  supervisors: [
    [28, '总监理工程师', '监理部'],
    [32, '监理员', '监理部'],
    [4, '访客', '监理部'],
  ],
}

/** Those who run a project see all of it. */
const leaders = new Set([1, 6, 7, 8])
/** Nobody has asked them yet, beside the manager in his second project. */
const untold = new Set([9, 13, 14, 16, 18, 19, 20, 21, 22, 24, 26, 29, 30, 31, 33, 35, 36])
/** They answer for the papers. */
const keeper = 2
const guest = 4
/** Projects beside the first one, by person. */
const elsewhere: Record<number, string[]> = { 1: ['2002', '2003'], 7: ['2002'], 9: ['2002'], 28: ['2002'] }

const places: Place[] = []
for (const [firm, rows] of Object.entries(crew) as [keyof typeof firms, Row[]][]) {
  const company = companyOf(firms[firm].id)
  if (!company) continue
  const atDesks = firm === 'contractor' || firm === 'supervisors'
  for (const [number, postName, team, trade = atDesks ? office : postName] of rows) {
    const personId = String(1000 + number)
    const place = {
      personId,
      company,
      department: departmentNamed(company.id, team),
      ...{ postName, trade },
      identityType: leaders.has(number) ? '1' : number === guest ? '0' : '2',
      role: number === 1 ? 0 : leaders.has(number) || number === keeper ? 1 : 2,
      joinedAt: ago({ days: 320 - number * 7 }),
    } as const
    for (const projectId of ['2001', ...(elsewhere[number] ?? [])]) {
      // A gate knows nobody without a photo.
      const person = personOf(personId)
      const gates = new Set(person?.avater ? gatesOf(projectId) : [])
      const isUntold = untold.has(number) || (number === 1 && projectId === '2002')
      const told = { nation: person?.nation, eduLevel: '高中', politicsType: '群众', maritalStatus: '已婚' }
      places.push({ ...place, projectId, gates, about: isUntold ? undefined : readAbout(told) })
    }
  }
}

// Only now, so that the ids of the first project's teams don't depend on who works elsewhere.
places.forEach(join)

const headOf = (members: readonly Membership[]) =>
  members.find(({ postName }) => /经理|班组长|总监/.test(postName))?.projectUserId ?? ''
for (const company of projectCompanies)
  company.adminId = headOf(memberships.filter((member) => member.company === company))
for (const department of departments)
  department.adminId = headOf(memberships.filter((member) => member.department === department))
