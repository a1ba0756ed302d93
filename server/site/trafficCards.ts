/*
 * Keeps in memory the traffic cards, the tasks of watching ads and the card orders that some tasks
 * lead to. `watchAd` counts for each person and task and opens an order once a claim task is full;
 * `moveOn` then takes the parcel along its trace, provided that there is an address. Binding is
 * separate: `bind` ties a card to a person and remembers the identity given with it. On load, the
 * person with id 1001 gets sample orders.
 */
import type { AdTask, CardBinding, DeliveryForm } from '@/utils/api/traffic'
import { people, personOf, type Person } from './people.ts'
import { ago, timeText } from './time.ts'

/** A card that earns its data. One without a holder is free. */
export interface TrafficCard {
  number: string
  status: '启用' | '失效' | '禁用'
  holder?: string
  boundAt?: number
}

export const trafficCards: TrafficCard[] = [
  { number: '8986040000000000101', status: '启用', holder: '1001', boundAt: ago({ days: 40 }) },
  { number: '8986040000000000102', status: '失效', holder: '1002', boundAt: ago({ days: 400 }) },
  { number: '8986040000000000103', status: '启用' },
  { number: '8986040000000000104', status: '启用' },
]
export const cardOf = (person: Person) => trafficCards.find(({ holder }) => holder === person.id)

/** Who has shown their ID card for a traffic card once. */
const identities = new Map<string, CardBinding>()
const identityOf = ({ name, idCardNo, nation, gender }: Person): CardBinding => ({
  ...{ name, idCardNo, nation },
  gender: Number(gender),
  cardNumber: '',
})
for (const id of ['1001', '1002']) {
  const person = personOf(id)
  if (person) identities.set(id, identityOf(person))
}
export const identityFor = (person: Person) => identities.get(person.id)

/** Binds a card to somebody. Answers with why it can't be. */
export function bind(person: Person, binding: CardBinding): string | undefined {
  const card = trafficCards.find(({ number }) => number === binding.cardNumber)
  if (!card) return '卡号不存在'
  if (card.holder) return card.holder === person.id ? '该卡已绑定' : '该卡已被他人绑定'
  // The old card is freed only after the new one has passed its checks, so a refused binding
  // leaves it in place. Without this step a person could hold two cards, and `cardOf` would find
  // just the first.
  const old = cardOf(person)
  if (old) free(old)
  Object.assign(card, { holder: person.id, boundAt: Date.now() })
  identities.set(person.id, binding)
  return undefined
}

/**
 * Changes the card in place, so the entry in `trafficCards` is free at once.
 */
export const free = (card: TrafficCard) => Object.assign(card, { holder: undefined, boundAt: undefined })

/**
 * `claims` marks the tasks that end in a card order. Those listed have no `rewardNumber`, which
 * keeps them out of `earnedBy`.
 */
type Kind = Omit<AdTask, 'adNumberOk' | 'receiptId' | 'adWatchId'> & { claims?: boolean }

export const adTasks: Kind[] = [
  {
    ...{ id: 't1', taskName: '每日看广告', taskDescribe: '看完3个广告，当天到账', adNumber: 3 },
    ...{ rewardNumber: 0.5, validityPeriod: 1, taskAttribute: 1, adPlatform: 1 },
  },
  {
    ...{ id: 't2', taskName: '周末加油包', taskDescribe: '一周内看完10个广告', adNumber: 10 },
    ...{ rewardNumber: 3, validityPeriod: 4, taskAttribute: 2, adPlatform: 2 },
  },
  { id: 'c1', taskName: '领取工地流量卡', adNumber: 2, adPlatform: 3, claims: true },
  { id: 'c2', taskName: '为同一班组的工友领取备用流量卡', adNumber: 5, adPlatform: 1, claims: true },
]

const watched = new Map<string, number>()
const key = (personId: string, taskId: string) => `${personId} ${taskId}`
export const watchedBy = (personId: string, taskId: string) => watched.get(key(personId, taskId)) ?? 0

/** Only the server counts the ads that somebody has watched. */
export function watchAd(personId: string, task: Kind) {
  // Stops at the target: with `adNumber` 3, a fourth ad still gives 3, so `earnedBy` can test for
  // equality. A full claim task therefore calls `orderFor` again with each further ad.
  const count = Math.min(task.adNumber, watchedBy(personId, task.id) + 1)
  watched.set(key(personId, task.id), count)
  if (task.claims && count === task.adNumber) orderFor(personId, task.id)
  return count
}

/** The traffic that a person's finished tasks have earned. */
export const earnedBy = ({ id }: Person) =>
  adTasks
    .filter((task) => task.rewardNumber && watchedBy(id, task.id) === task.adNumber)
    .map(({ rewardNumber = 0, validityPeriod }) => ({ rewardNumber, next: validityPeriod === 4 }))

export interface CardOrder {
  id: string
  personId: string
  taskId: string
  okAt: number
  /**
   * An order begins at 4, the samples with an address are set to 0, and `moveOn` makes it 1.
   */
  shippingStatus: 0 | 1 | 4
  address?: DeliveryForm
  /** The carrier tells nothing of this parcel. */
  silent?: boolean
  trace: { context: string; time: string }[]
}
export const cardOrders: CardOrder[] = []
export const orderOf = (id: unknown) => cardOrders.find((order) => order.id === id)

let count = 0
/** The order that a finished claim task leads to; it waits for its address. */
function orderFor(personId: string, taskId: string): CardOrder {
  // One order for each person and task: a repeated call gets the known one back instead of a
  // second parcel.
  const known = cardOrders.find((order) => order.personId === personId && order.taskId === taskId)
  if (known) return known
  const order = {
    id: `r${++count}`,
    personId,
    taskId,
    okAt: Date.now(),
    shippingStatus: 4 as const,
    trace: [],
  }
  cardOrders.unshift(order)
  return order
}

const ways = ['快件已从松枝镇仓库发出', '快件已到达梧桐转运中心', '快递员正在派送', '已签收，感谢使用']

/** Sends a parcel on: from the warehouse to the door. */
export function moveOn(order: CardOrder): string {
  // The length of the trace is the index of the next step: with one entry, `ways[1]` follows.
  // After four entries there is no next, and the order stays as it is, as it does without an
  // address.
  const next = ways[order.trace.length]
  if (!order.address || !next) return order.address ? '已签收' : '还没有收件地址'
  order.shippingStatus = 1
  // The newest entry stands first.
  order.trace.unshift({ context: next, time: timeText() })
  return next
}

/* Orders in each state, when the site opens. */
const sample = people.find(({ id }) => id === '1001')
const addressOf = ({ name, mobile }: Person, taskId: string): DeliveryForm => ({
  ...{ taskId, watchId: '', name, phone: mobile, detailedAddress: '梧桐路18号项目部' },
  ...{ province: '浙江省', city: '杭州市', district: '西湖区' },
  ...{ provinceCode: '330000', cityCode: '330100', districtCode: '330106' },
})
if (sample) {
  for (const [taskId, steps, silent] of [
    ['c1', 3, false],
    ['c2', 1, true],
    ['old', 0, false],
  ] as const) {
    const order = orderFor(sample.id, taskId)
    // The address must be set before the steps, as `moveOn` adds nothing without one. `c1` takes
    // three steps and `c2` one, which brings both to status 1, while `old` takes none and stays at
    // 0.
    Object.assign(order, { address: addressOf(sample, taskId), shippingStatus: 0, silent })
    for (let step = 0; step < steps; step++) moveOn(order)
  }
  // This one gets no address, so it stays at 4.
  orderFor(sample.id, 'new')
}
