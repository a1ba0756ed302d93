/*
 * Builds the list of registered projects once, when the module loads. One rejected and one waiting
 * application come first, then an accepted one for each entry of projects, then twenty older
 * accepted ones. They all go through one function, which derives the id, licence, dates and type
 * from a number, a time and the name.
 */
import { creditCodeOf } from './companies.ts'
import { firms, projects } from './projects.ts'

interface Party {
  type: string
  typeId: string
  name: string
  businessLicense: string
}

/** A project as somebody registered it: under review ("0"), accepted ("1") or rejected ("2"). */
export interface Application {
  id: string
  ownerId: string
  checkStatus: '0' | '1' | '2'
  name: string
  typeId: string
  licence: string
  startDate: string
  endDate: string
  place: Record<'address' | 'longitude' | 'latitude' | 'province' | 'city' | 'county', string>
  parties: Party[]
  createTime: string
}

/**
 * The ids follow the position, type1 to type10, so a name inserted in the middle would shift the
 * ids after it.
 */
export const projectTypes = [
  '房屋建筑',
  '市政道路',
  '桥梁隧道',
  '轨道交通',
  '水利水电',
  '地下综合管廊',
  '装饰装修',
  '园林绿化',
  '机电安装',
  '其他',
].map((name, index) => ({ id: `type${index + 1}`, name }))

/**
 * The three parties are built once and shared by all applications; a change to one of these
 * objects shows in each of them.
 */
const contractor: Party = {
  type: '施工单位',
  typeId: 'qj6540af11ab126418ca3caa68',
  name: firms.contractor.name,
  businessLicense: creditCodeOf(1),
}
const founder: Party = {
  type: '建设单位',
  typeId: 'qj6540af11ab126418ca3caa69',
  name: '云栖湾置业有限公司',
  businessLicense: creditCodeOf(40),
}
const supervisor: Party = {
  type: '监理单位',
  typeId: 'qj6540af11ab126418ca3caa6a',
  name: firms.supervisors.name,
  businessLicense: creditCodeOf(41),
}

const region = { province: '330000', city: '330100', county: '330106' }
const [site] = projects
const somewhere = { longitude: site?.longitude ?? 120, latitude: site?.latitude ?? 30 }

function typeOf(name: string): string {
  // The order decides when both fit: a name with 管廊及 and 道路 gets type6, not type2. 管廊 followed by
  // another character doesn't count, and a name that fits neither test becomes type1.
  const fits = name.includes('管廊及') ? '地下综合管廊' : name.includes('路') ? '市政道路' : '房屋建筑'
  return projectTypes.find((type) => type.name === fits)?.id ?? ''
}

function application(
  number: number,
  checkStatus: Application['checkStatus'],
  name: string,
  place: { address: string; longitude: number; latitude: number },
  createTime: string,
): Application {
  // The time must begin with the year. Number 60 in 2026 gives the id 2060, the licence
  // 33012026000060 and an end on 2028-12-31.
  const year = Number(createTime.slice(0, 4))
  return {
    id: String(2000 + number),
    ownerId: '1001',
    checkStatus,
    name,
    typeId: typeOf(name),
    licence: `3301${year}${String(number).padStart(6, '0')}`,
    startDate: `${year}-03-01`,
    endDate: `${year + 2}-12-31`,
    place: {
      ...region,
      address: place.address,
      longitude: `${place.longitude}`,
      latitude: `${place.latitude}`,
    },
    parties: [contractor, founder, supervisor],
    createTime,
  }
}

/**
 * Ten numerals with two names each make twenty, the road section and the housing phase in turn.
 */
const finished = '一 二 三 四 五 六 七 八 九 十'
  .split(' ')
  .flatMap((number) => [`梧桐路改造工程第${number}标段`, `白鹭湾安置房${number}期`])

/** The newest first, as the server lists them. */
export const applications: Application[] = [
  application(
    60,
    '2',
    '云栖湾科创中心超高层塔楼及配套地下综合管廊、人防与海绵城市示范工程总承包项目',
    { ...somewhere, address: '浙江省杭州市西湖区云栖路108号云栖湾科创中心东侧地块' },
    '2026-12-18 16:20:00',
  ),
  application(
    59,
    '0',
    '松枝镇中心小学扩建',
    { ...somewhere, address: '松枝镇荷塘路3号' },
    '2026-12-02 10:05:00',
  ),
  ...projects.map((project, index) =>
    application(index + 1, '1', project.name, project, '2026-02-10 09:00:00'),
  ),
  ...finished.map((name, index) =>
    application(index + 10, '1', name, { ...somewhere, address: '松枝镇梧桐路' }, '2023-05-08 14:30:00'),
  ),
]
