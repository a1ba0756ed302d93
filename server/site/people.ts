import { createHmac, randomUUID } from 'node:crypto'
import { timeText } from './time.ts'

/** Somebody who can sign in to the sample site, as the main server keeps him. */
export interface Person {
  id: string
  /** Also his name in instant messaging. */
  userCode: string
  name: string
  mobile: string
  /** Where colleagues reach them, if that is another number than the one of the login. */
  tel?: string
  password: string
  /** A picture address; the field is spelled so on the wire. */
  avater: string
  /** "1" a man, "2" a woman. */
  gender: '1' | '2'
  /** "Y" once the real-name verification has passed. */
  realNameState: 'Y' | 'N'
  idCardNo: string
  nation: string
  nativePlace: string
  address: string
  birthday: string
  email: string
}

/** The numbers 154… and 99… are given to no phone and no region, so none of them is a real person's. */
const mobileOf = (number: number) => `154${String(number).padStart(8, '0')}`

const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
export function idCardOf(birthday: string, number: number, gender: Person['gender']): string {
  const serial = String((number % 100) * 10 + (gender === '1' ? 1 : 2)).padStart(3, '0')
  const digits = `990106${birthday.replaceAll('-', '')}${serial}`
  const sum = weights.reduce((total, weight, at) => total + weight * Number(digits[at]), 0)
  return digits + '10X98765432'[sum % 11]
}

const homes = ['浙江杭州', '江苏南通', '安徽六安', '河南信阳', '四川达州', '湖北黄冈', '江西上饶', '贵州遵义']

function person(number: number, name: string, gender: Person['gender'], birthday: string): Person {
  const id = String(1000 + number)
  const nativePlace = homes[number % homes.length] ?? ''
  return {
    id,
    userCode: `KS${id}`,
    name,
    mobile: mobileOf(number),
    password: 'kestrova1',
    avater: `/sample/people/${id}.svg`,
    gender,
    realNameState: 'Y',
    idCardNo: idCardOf(birthday, number, gender),
    nation: number % 9 === 4 ? '土家族' : '汉族',
    nativePlace,
    address: `${nativePlace}松枝镇梧桐巷${number}号`,
    birthday,
    email: `ks${id}@site.example`,
  }
}

/** Number, name, gender and birthday. The places in a project are in memberships.ts. */
export const people: Person[] = [
  person(1, '周建国', '1', '1975-03-12'),
  person(2, '林晓', '2', '1990-07-25'),
  person(3, '陈铁柱', '1', '1982-11-02'),
  person(4, '赵雨桐', '2', '1996-05-18'),
  person(5, '孙启航', '1', '1999-09-09'),
  person(6, '何志远', '1', '1978-01-30'),
  person(7, '吴佩兰', '2', '1985-04-16'),
  person(8, '郑海波', '1', '1980-08-21'),
  person(9, '冯立新', '1', '1972-12-05'),
  person(10, '许静怡', '2', '1992-02-14'),
  person(11, '韩冬生', '1', '1969-11-27'),
  person(12, '曹文斌', '1', '1988-06-03'),
  person(13, '彭秀英', '2', '1976-10-10'),
  person(14, '邓国强', '1', '1974-07-07'),
  person(15, '萧明远', '1', '1991-03-29'),
  person(16, '田小满', '2', '1994-05-21'),
  person(17, '董大江', '1', '1983-09-15'),
  person(18, '袁守田', '1', '1970-04-04'),
  person(19, '潘玉梅', '2', '1979-12-19'),
  person(20, '于长河', '1', '1981-02-08'),
  person(21, '蒋春来', '1', '1987-03-03'),
  person(22, '蔡永福', '1', '1968-08-18'),
  person(23, '余晨曦', '2', '1998-01-12'),
  person(24, '杜成林', '1', '1986-10-24'),
  person(25, '叶知秋', '2', '1993-09-23'),
  person(26, '程望山', '1', '1977-05-05'),
  person(27, '苏木生', '1', '1984-04-12'),
  person(28, '魏兰芳', '2', '1989-11-11'),
  person(29, '吕正阳', '1', '1995-06-21'),
  person(30, '丁满仓', '1', '1971-09-30'),
  person(31, '任晓峰', '1', '1990-12-01'),
  person(32, '沈月华', '2', '1982-08-15'),
  person(33, '姚石头', '1', '1973-02-02'),
  person(34, '卢春燕', '2', '1988-03-20'),
  person(35, '傅长安', '1', '1985-07-28'),
  person(36, '买买提江·阿不都热合曼', '1', '1987-10-06'),
  // They belong to no project yet.
  person(37, '贺知行', '1', '1996-08-08'),
  person(38, '罗小芸', '2', '1991-04-27'),
  person(39, '秦有田', '1', '1979-06-14'),
  person(40, '谭雪梅', '2', '1986-01-09'),
]

const guestWorker = people.find((one) => one.id === '1036')
if (guestWorker) Object.assign(guestWorker, { nation: '维吾尔族', nativePlace: '新疆喀什' })
const newcomer = people.find((one) => one.name === '孙启航')
if (newcomer) Object.assign(newcomer, { realNameState: 'N', avater: '', idCardNo: '', nativePlace: '' })

// Nobody has taken a photo of these yet.
for (const one of people) if (['傅长安', '丁满仓'].includes(one.name)) one.avater = ''

export const personOf = (id: unknown) => people.find((one) => one.id === String(id))
/** By the year of birth alone, as the app counts it for a new worker. */
export const ageOf = ({ birthday }: Person) =>
  birthday ? new Date().getFullYear() - Number(birthday.slice(0, 4)) : undefined
export const personByMobile = (mobile: unknown) => people.find((one) => one.mobile === String(mobile))

/** Tokens say whose they are, under this key: so a login outlives a restart of the site. */
const key = process.env.VITE_CLOUD_CODE || randomUUID()
const signed = (name: string, { mobile }: Person) =>
  `${name}.${createHmac('sha256', key).update(`${name} ${mobile}`).digest('hex')}`

const ended = new Set<string>()

const lastLogins = new Map<Person, string>()

/** Gives out a new token; it holds until `signOut` ends it. */
export function signIn(person: Person): string {
  lastLogins.set(person, timeText())
  return signed(`${person.id}-${randomUUID()}`, person)
}

/** Whose token it is; nobody's after it ended, or when the account was closed. */
export function ownerOf(token: string): Person | undefined {
  const [name = ''] = token.split('.')
  const person = personOf(name.split('-')[0])
  if (!person?.mobile || ended.has(token) || signed(name, person) !== token) return undefined
  return person
}

export const signOut = (token: string) => void ended.add(token)

/** The user record that the app keeps as `userinfo`. */
export const userRecord = ({ id, userCode, mobile, name, avater, gender, realNameState }: Person) => ({
  id,
  userCode,
  mobile,
  name,
  avater,
  gender,
  realNameState,
})

/** Who has the app open, and when the others had it last. */
const presence = new Map<Person, { online: boolean; lineTime: string }>()
export const notePresence = (person: Person, online: boolean) =>
  presence.set(person, { online, lineTime: timeText() })
const thisMorning = timeText(new Date().setHours(0, 0, 0, 0))

/** Somebody as the plan server knows him; its ids are numbers. */
export const planPerson = (person: Person) => ({
  userId: Number(person.id),
  nickname: person.name,
  userimg: person.avater,
  email: person.email,
  ...(presence.get(person) ?? { online: false, lineTime: thisMorning }),
  bot: 0,
  disableTime: null,
  deleteTime: null,
})

/** Somebody as approvals name him. */
export const officePerson = (person: Person) => ({
  userId: person.id,
  realname: person.name,
  userName: person.name,
  img: person.avater,
  lastLoginTime: lastLogins.get(person) ?? thisMorning,
})
