import type { Person } from './people.ts'

/** A construction site. */
export interface Project {
  id: string
  name: string
  /** Its community. */
  commentId: string
  /** Its key on the supervision platform. */
  superviseId: string
  address: string
  /** In GCJ-02, as maps show it. */
  longitude: number
  latitude: number
}

export const projects: Project[] = [
  {
    id: '2001',
    name: '云栖湾三期住宅项目',
    commentId: '3001',
    superviseId: 'KS-2001',
    address: '浙江省杭州市西湖区云栖路108号',
    longitude: 120.0912,
    latitude: 30.1836,
  },
  {
    id: '2002',
    name: '松江科创园二标段地下综合管廊及配套道路工程',
    commentId: '3002',
    superviseId: 'KS-2002',
    address: '浙江省杭州市余杭区松江大道东侧',
    longitude: 119.9874,
    latitude: 30.2791,
  },
  {
    id: '2003',
    name: '北站综合楼',
    // Nobody has founded its community yet.
    commentId: '',
    superviseId: 'KS-2003',
    address: '浙江省杭州市拱墅区北站路6号',
    longitude: 120.1466,
    latitude: 30.3391,
  },
]

/** The firms that build together; the first runs the sites. */
export const firms = {
  contractor: { id: '5001', name: '青禾筑工建设集团有限公司', type: '总包单位' },
  carpenters: { id: '5002', name: '梧桐木作建筑劳务有限公司', type: '劳务分包' },
  fitters: { id: '5003', name: '云雀机电安装有限公司', type: '专业分包' },
  supervisors: { id: '5004', name: '松果工程监理有限公司', type: '监理单位' },
}

/** A person's place in a project. */
export interface Membership {
  projectUserId: string
  projectId: string
  personId: string
  /** "1" runs the project, "0" is a guest, "2" sees their own records. */
  identityType: string
  postName: string
  firm: keyof typeof firms
  /** Department or team. */
  team: string
}

type Place = [person: number, post: string, team: string]

const places: Record<keyof typeof firms, Place[]> = {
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
    [11, '班组长', '木工班'],
    [3, '木工', '木工班'],
    [27, '木工', '木工班'],
    [36, '木工', '木工班'],
    [14, '班组长', '钢筋班'],
    [18, '钢筋工', '钢筋班'],
    [30, '钢筋工', '钢筋班'],
    [33, '钢筋工', '钢筋班'],
    [22, '班组长', '瓦工班'],
    [13, '瓦工', '瓦工班'],
    [26, '瓦工', '瓦工班'],
    [35, '架子工', '架子班'],
  ],
  fitters: [
    [17, '班组长', '机电班'],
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
/** Projects beside the first one, by person. */
const elsewhere: Record<number, string[]> = { 1: ['2002', '2003'], 7: ['2002'], 9: ['2002'], 28: ['2002'] }

let count = 4000
/** Gives somebody a place in a project. */
export function join(membership: Omit<Membership, 'projectUserId'>): Membership {
  const member = { ...membership, projectUserId: String(++count) }
  memberships.push(member)
  return member
}

export const memberships: Membership[] = []
for (const [firm, rows] of Object.entries(places) as [keyof typeof firms, Place[]][]) {
  for (const [number, postName, team] of rows) {
    for (const projectId of ['2001', ...(elsewhere[number] ?? [])]) {
      const identityType = leaders.has(number) ? '1' : number === 4 ? '0' : '2'
      join({ projectId, personId: String(1000 + number), identityType, postName, firm, team })
    }
  }
}

/** A project by its id, or by its key on the supervision platform. */
export const projectOf = (id: unknown) =>
  projects.find((project) => [project.id, project.superviseId].includes(String(id)))
export const membershipsOf = (person: Person) => memberships.filter(({ personId }) => personId === person.id)
export const membersOf = (projectId: unknown) =>
  memberships.filter((member) => member.projectId === String(projectId))

const chosen = new Map<string, string>()

/** The place of the person in the project that they have chosen; none while they belong to no project. */
export function currentMembership(person: Person): Membership | undefined {
  const own = membershipsOf(person)
  return own.find(({ projectId }) => projectId === chosen.get(person.id)) ?? own[0]
}

/** Makes another project of the person's the current one. Tells whether they belong to it. */
export function chooseProject(person: Person, projectId: string): boolean {
  const belongs = membershipsOf(person).some((member) => member.projectId === projectId)
  if (belongs) chosen.set(person.id, projectId)
  return belongs
}
