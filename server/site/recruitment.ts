/*
 * Keeps job offers and workers' profiles in memory, and hands out phone numbers in place of
 * people's own. Both lists share one way to create an entry, and a new entry goes to the front. At
 * load, loops count the age in hours down so that the youngest of a loop ends up in front; the
 * saved entries are picked by position afterwards, so that step has to stay last.
 */
import type { JobForm, ProfileForm, PublishState } from '@/utils/api/recruit'
import { companies } from './companies.ts'
import { memberships, office } from './memberships.ts'
import { personOf } from './people.ts'
import { photoOf } from './photos.ts'
import { ago } from './time.ts'
import { workTypes } from './workTypes.ts'

interface Post {
  id: string
  ownerId: string
  publishState: PublishState
  at: number
  views: number
  /** Who saved it. */
  savedBy: Set<string>
}
export interface Job extends Post {
  form: JobForm
}
export interface Profile extends Post {
  form: ProfileForm
}

/** The newest first. */
export const jobs: Job[] = []
export const profiles: Profile[] = []

let count = 0
/**
 * The counter is shared, so a job and a profile never have the same id.
 */
const post = (ownerId: string, publishState: PublishState, at: number): Post => ({
  id: `${++count}`,
  ...{ ownerId, publishState, at, views: 0, savedBy: new Set<string>() },
})

/** What is new waits until the site's own page passes it. */
export const addJob = (ownerId: string, form: JobForm, state: PublishState = '0', at = Date.now()) =>
  void jobs.unshift({ ...post(ownerId, state, at), form })
export const addProfile = (ownerId: string, form: ProfileForm, state: PublishState = '0', at = Date.now()) =>
  void profiles.unshift({ ...post(ownerId, state, at), form })

/**
 * Work types have three levels; these are the lowest, the single trades. A group without children
 * adds nothing.
 */
const singles = workTypes.flatMap(({ children }) => children ?? []).flatMap(({ children }) => children ?? [])
/** The names of work types and of whole sub-groups. */
const names = new Map(
  [...workTypes.flatMap(({ children }) => children ?? []), ...singles].map(({ id, name }) => [id, name]),
)
/**
 * An id that isn't known comes back as it is, instead of a name.
 */
export const typeNames = (ids: readonly string[]) => ids.map((id) => names.get(String(id)) ?? id)
/**
 * An unknown name falls back to the first single trade, so workTypes must hold at least one.
 */
const idOf = (name: string) => singles.find((one) => one.name === name)?.id ?? singles[0]!.id

/** The numbers that were given out in place of somebody's own. */
export const givenNumbers: { number: string; callerId: string; ownerId: string; at: number }[] = []
export function numberFor(callerId: string, ownerId: string): string {
  // The last five digits come from the length of the list: the first number is 15400910000, the
  // next ends in 10001. Removing entries would give numbers out again.
  const number = `154009${String(10_000 + givenNumbers.length).slice(-5)}`
  givenNumbers.unshift({ number, callerId, ownerId, at: Date.now() })
  return number
}

/* What was posted before the site opened. */

const wanted = ['钢筋工', '木工', '瓦工', '架子工', '电工', '焊工', '塔吊司机', '信号工', '油漆工', '普工']
const places = [
  ['梧桐路18号', '330100', 120.17, 30.25],
  ['松枝镇桂花大道6号', '320600', 120.86, 32.01],
  ['云栖湾三期工地东门', '330100', 120.09, 30.19],
] as const

/**
 * The number picks the place and the headcount: 7 gives the second place and 7 % 4 + 2 = 5 people.
 * Without a company the type is "1".
 */
const jobOf = (type: string, at: number, companyId = ''): JobForm => {
  const [address, city, longitude, latitude] = places[at % places.length]!
  return {
    ...{ address, city, longitude, latitude, companyId },
    title: `急招${type}${(at % 4) + 2}名`,
    mobile: '',
    remark: `${type}，工期三个月，包食宿，按月结算。需要相应证书，服从现场安全管理。`,
    workTypes: [idOf(type)],
    type: companyId ? '0' : '1',
  }
}
/**
 * Needs at least one match, or the loop below finds no owner and throws.
 */
const owners = memberships.filter(({ projectId, role }) => projectId === '2001' && role < 2)
const [company] = companies
// The ages run from 182 hours down to 7, and every third offer is made for the first company, if
// there is one.
for (let at = 26; at >= 1; at--) {
  const owner = owners[at % owners.length]!
  const companyId = at % 3 === 0 ? (company?.id ?? '') : ''
  addJob(owner.personId, jobOf(wanted[at % wanted.length]!, at, companyId), '1', ago({ hours: at * 7 }))
}
for (const [at, state] of (['0', '2', '3', '1'] as const).entries())
  addJob('1001', jobOf(wanted[at]!, at, at === 3 ? (company?.id ?? '') : ''), state, ago({ hours: at }))

const workers = memberships.filter(({ projectId, trade }) => projectId === '2001' && trade !== office)
/**
 * One remainder picks the pay type and the salary, so they fit: 4 % 3 = 1 gives 月结 with 9800. As 4
 * % 4 is 0, that profile is for a 班组.
 */
const profileOf = (trade: string, at: number): ProfileForm => ({
  city: places[at % places.length]![1],
  positionTag: [
    { period: ['长期工', '短期工', '长短皆可'][at % 3] },
    { proficiency: ['中工', '大工', '小工'][at % 3] },
    { constitute: at % 4 ? '个人' : '班组' },
  ],
  payType: ['日结', '月结', '面议'][at % 3]!,
  expectedSalary: ['420', '9800', '0'][at % 3]!,
  remark: `做${trade}多年，能看图纸，随时可以进场。`,
  projectExperience: '参加过住宅、学校和厂房项目。',
  workTypes: [idOf(trade)],
  pics: [photoOf('rebar', at)],
})
for (let at = 24; at >= 1; at--) {
  const { personId, trade } = workers[at % workers.length]!
  addProfile(personId, profileOf(trade, at), '1', ago({ hours: at * 5 }))
}
// These pass no time, so they are stamped with the moment of loading.
for (const [at, state] of (['0', '2'] as const).entries()) addProfile('1003', profileOf('木工', at), state)
// With the six entries added last in front, jobs[8] is the offer of 35 hours ago and profiles[6]
// the profile of 25. Nobody saves an entry of their own.
for (const saved of [jobs[8], jobs[9], jobs[10], profiles[6], profiles[7]])
  for (const id of ['1001', '1003']) if (saved?.ownerId !== id) saved?.savedBy.add(id)

export const nameOf = (id: string) => personOf(id)?.name ?? ''
