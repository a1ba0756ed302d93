import dayjs from 'dayjs'
import { memberships, type Membership } from './memberships.ts'

/** Somebody came or went through a gate. */
export interface Passage {
  member: Membership
  time: number
  gate: string
  inOrOut: 'IN' | 'OUT'
}

/** How far back the gates remember. */
const memory = 120
/** Who joins while the site runs has not been at a gate yet. */
const register = [...memberships]

/** The same number between 0 and 1 for the same person, day and question. */
function luck(person: number, day: number, question: number): number {
  const wave = Math.sin(person * 12.9898 + day * 78.233 + question * 37.719) * 43758.5453
  return wave - Math.floor(wave)
}

/** Where somebody with several projects is that day. */
function placeOf(member: Membership, day: number): boolean {
  const own = register.filter(({ personId }) => personId === member.personId)
  return own[Math.floor(luck(Number(member.personId), day, 0) * own.length * 0.999)] === member
}

function passagesOfDay(member: Membership, start: dayjs.Dayjs): Passage[] {
  const day = Math.floor(start.add(12, 'hours').valueOf() / 86_400_000)
  const gates = [...member.gates]
  const asked = (question: number) => luck(Number(member.personId), day, question)
  if (!gates.length || asked(1) > (start.day() === 0 ? 0.4 : 0.9) || !placeOf(member, day)) return []
  const pass = (inOrOut: Passage['inOrOut'], hour: number, spread: number, question: number): Passage => ({
    member,
    inOrOut,
    time: start.add(Math.round((hour + asked(question) * spread) * 3600), 'seconds').valueOf(),
    gate: gates[Math.floor(asked(question + 10) * gates.length)]?.name ?? '',
  })
  return [
    pass('IN', 6.3, 1.2, 2),
    ...(asked(3) < 0.6 ? [pass('OUT', 11.4, 0.5, 4), pass('IN', 12.6, 0.6, 5)] : []),
    // Some forget the gate in the evening.
    ...(asked(6) < 0.95 ? [pass('OUT', 17.2, 1.8, 7)] : []),
  ]
}

const days = new Map<string, Passage[]>()
function passagesOn(start: dayjs.Dayjs): Passage[] {
  const name = start.format('YYYY-MM-DD')
  const known =
    days.get(name) ??
    register.flatMap((member) => passagesOfDay(member, start)).sort((one, other) => other.time - one.time)
  days.set(name, known)
  return known
}

/** A project's passages between two moments, the newest first. Through the day, more come. */
export function passagesOf(projectId: unknown, from = 0, to = Date.now()): Passage[] {
  const latest = Math.min(to, Date.now())
  const earliest = Math.max(from, dayjs().subtract(memory, 'days').startOf('day').valueOf())
  const found: Passage[] = []
  for (
    let day = dayjs(latest).startOf('day');
    day.endOf('day').valueOf() >= earliest;
    day = day.subtract(1, 'day')
  )
    found.push(...passagesOn(day))
  return found.filter(
    ({ member, time }) => member.projectId === String(projectId) && time >= earliest && time <= latest,
  )
}

/** Who is on the site: whose latest passage of the day led in. */
export function presentIn(projectId: unknown): Membership[] {
  const latest = new Map<Membership, Passage>()
  for (const passage of passagesOf(projectId, dayjs().startOf('day').valueOf()))
    if (!latest.has(passage.member)) latest.set(passage.member, passage)
  return [...latest.values()].flatMap(({ member, inOrOut }) => (inOrOut === 'IN' ? member : []))
}
