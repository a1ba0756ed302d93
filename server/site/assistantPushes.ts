/*
 * Repeats a question for its owner and hands the result to everybody who may see it. `schedule`
 * starts from a stored answer and links the two, and `removeSchedule` undoes that. `deliver` looks
 * the question up anew and files the result; `fallDue` does the same and then pushes it to the
 * viewers' phones. No timer runs here, so `fallDue` has to be called when the time has come. On
 * loading, two schedules are made from the first conversation that assistant.ts has seeded.
 */
import type { PushRecord, PushSettings } from '@/utils/api/aiPushes'
import { conversations, findMessage } from './assistant.ts'
import { findingFor } from './assistantFigures.ts'
import { currentMembership } from './memberships.ts'
import { personOf, type Person } from './people.ts'
import { push } from './pushes.ts'
import { ago, timeText } from './time.ts'

/** A question that is asked again by itself. */
export interface Schedule extends PushSettings {
  id: number
  ownerId: string
  aiQueryId: number
  question: string
  /** How all of its deliveries are shown. */
  recordInfoJson: string
  /** The newest first. */
  deliveries: PushRecord[]
}

export const schedules = new Map<number, Schedule>()
let lastId = 46_000

export function schedule(person: Person, answerId: unknown, settings: PushSettings): Schedule | undefined {
  const found = findMessage(answerId)
  // An unknown answer leaves nothing behind: no id is used up and no schedule stored.
  if (!found) return undefined
  const id = ++lastId
  const { message, question } = found
  // An answer in plain words has no chart, while its deliveries speak of one.
  const chart = findingFor(question?.content ?? '', currentMembership(person)?.projectId ?? '')?.chart
  // The settings are spread first, so they cannot override the id, the owner or the link to the
  // answer. The answer's own chart is preferred to the one looked up above.
  const made = {
    ...settings,
    id,
    ownerId: person.id,
    aiQueryId: message.id,
    question: question?.content ?? '',
    recordInfoJson: message.chartJson || (chart ? JSON.stringify(chart) : ''),
    deliveries: [],
  }
  schedules.set(id, made)
  // The link runs both ways: the schedule knows its answer by `aiQueryId`, the answer its schedule
  // by this field, which `removeSchedule` sets back to null.
  message.schTaskId = id
  return made
}

export function removeSchedule({ id, aiQueryId }: Schedule) {
  schedules.delete(id)
  const answer = findMessage(aiQueryId)?.message
  if (answer) answer.schTaskId = null
}

/**
 * The keys are turned into text to match the ids of people. The set keeps an owner who is also on
 * the list from getting the push twice: owner 1001 with key 1001 is one viewer.
 */
const viewersOf = ({ ownerId, visibilityAppointor }: Schedule) =>
  new Set([ownerId, ...visibilityAppointor.map(({ key }) => String(key))])

export const schedulesOf = (person: Person) =>
  [...schedules.values()].filter((one) => viewersOf(one).has(person.id)).reverse()

/** Asks again, with the figures of this moment. */
function deliver(due: Schedule, at = Date.now()) {
  // The figures come from the project the owner is in at the moment of delivery; viewers from
  // elsewhere see the same ones.
  const owner = personOf(due.ownerId)
  const found = findingFor(due.question, (owner && currentMembership(owner)?.projectId) ?? '')
  const record = {
    recordInfo: found?.text ?? '暂时查询不到数据。',
    recordInfoData: JSON.stringify(found?.rows ?? []),
    createTime: timeText(at),
  }
  due.deliveries.unshift(record)
  return record
}

/** The time has come: everybody who may see it gets it on their phone. */
export function fallDue(due: Schedule): number {
  const record = deliver(due)
  const { recordInfoJson } = due
  // The chart is parsed here because it becomes part of a larger JSON text. The fallback is needed
  // since `JSON.parse` throws on an empty string.
  const data = {
    ...record,
    recordInfoJson: JSON.parse(recordInfoJson || '{}') as unknown,
    result: record.recordInfo,
  }
  const query = {
    data: JSON.stringify(data),
    tempInfo: recordInfoJson,
    recordInfoData: record.recordInfoData,
  }
  // Each value is encoded on its own, as JSON and texts may contain characters such as & and =
  // that would split the query.
  const target = `/pages/staging/scheduledTask/Details?${Object.entries(query)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')}`
  // Ids that no longer belong to a person drop out here, so the returned number counts people
  // actually pushed to.
  const viewers = [...viewersOf(due)].flatMap((id) => personOf(id) ?? [])
  for (const person of viewers) push(person, { title: due.name, text: record.recordInfo, target })
  return viewers.length
}

const [first] = conversations.values()
const manager = personOf('1001')
for (const [place, loopUnit, keys] of [
  [1, 'day', ['1001']],
  [5, 'week', ['1001', '1002', '1008']],
] as const) {
  // Positions 1 and 5 are the replies to the first and third seeded questions, on trades and on
  // rectifications. Changing the order of those questions would make the names below wrong.
  const answer = first?.said[place]
  const visibilityAppointor = keys.map((key) => ({ key: Number(key), value: personOf(key)?.name }))
  const name = place === 1 ? '每天在场工种' : '每周整改进展'
  const made = manager && answer && schedule(manager, answer.id, { name, loopUnit, visibilityAppointor })
  // The older delivery goes first because `deliver` puts each new one at the front. It is called
  // directly, so nobody gets a push for these.
  if (made) for (const days of [2, 1]) deliver(made, ago({ days }))
}
