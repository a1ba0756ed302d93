import type {
  AdTask,
  appAdHomeList,
  CardBinding,
  cardInfo,
  CardReceiptRecordList,
  DeliveryForm,
  getLogisticsInfo,
  getLogisticsUser,
  getUserRealNameAuthInfo,
  personalTraffic,
} from '@/utils/api/traffic'
import { answers, numberOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import type { Person } from '../site/people.ts'
import { timeText } from '../site/time.ts'
import {
  adTasks,
  bind,
  cardOf,
  cardOrders,
  earnedBy,
  free,
  identityFor,
  orderOf,
  watchedBy,
} from '../site/trafficCards.ts'

const tasksOf = (me: Person, claims: boolean): AdTask[] =>
  adTasks
    .filter((task) => !!task.claims === claims)
    .map((task) => {
      const order = cardOrders.find((one) => one.taskId === task.id && one.personId === me.id)
      // An order without an address is still to be claimed.
      const receiptId = order?.address ? order.id : ''
      const adNumberOk = order ? task.adNumber : watchedBy(me.id, task.id)
      return { ...task, adNumberOk, adWatchId: `${me.id}-${task.id}`, receiptId }
    })

const sumOf = (rewards: readonly { rewardNumber: number }[]) =>
  rewards.reduce((sum, { rewardNumber }) => sum + rewardNumber, 0)

const ownOrder = ({ me, params }: Ask) => {
  const order = orderOf(params.id)
  return order?.personId === me.id ? order : refuse('订单不存在')
}
const texts = (body: Record<string, unknown>, names: readonly string[]) =>
  Object.fromEntries(names.map((name) => [name, textOf(body[name])]))

const user = '/api/card/user'
const record = '/api/card/receipt/record'

export default answers({
  [`GET ${user}/getUserRealNameAuthInfo`]: ({ me }): ReplyTo<typeof getUserRealNameAuthInfo> => {
    const identity = identityFor(me)
    return {
      ...(identity && { ...identity, nativePlace: me.address }),
      name: identity?.name ?? '',
      cardNumber: '',
      isRealNameAuth: identity ? 1 : 0,
      isBindCard: cardOf(me) ? 1 : 0,
    }
  },
  [`GET ${user}/cardInfo`]: ({ me }): ReplyTo<typeof cardInfo> => {
    const card = cardOf(me)
    return card ? { cardNumber: card.number, bindTime: timeText(card.boundAt) } : null
  },
  [`POST ${user}/personalTraffic`]: ({ me }): ReplyTo<typeof personalTraffic> => {
    const earned = earnedBy(me)
    const today = sumOf(earned.filter(({ next }) => !next))
    const card = cardOf(me)
    return {
      currentMonthRemainRewardSum: (card?.status === '启用' ? 12.5 : 0) + today,
      todayRewardSum: today,
      nextMonthRewardSum: sumOf(earned.filter(({ next }) => next)),
      cardStatus: card?.status ?? '',
    }
  },
  [`POST ${user}/userFlowCareBind`]: ({ me, body }) => {
    const binding = texts(body, ['idCardNo', 'nation', 'name', 'cardNumber']) as unknown as CardBinding
    if (!binding.cardNumber) refuse('请填写卡号')
    const refusal = bind(me, { ...binding, gender: numberOf(body.gender) })
    if (refusal) refuse(refusal)
  },
  [`POST ${user}/userRemoveBindFlowCare`]: ({ me, body }) => {
    const card = cardOf(me)
    if (!card || card.number !== body.cardNumber) refuse('没有绑定这张卡')
    free(card)
  },
  'POST /api/ad/adTaskSetting/appAdHomeList': ({ me }): ReplyTo<typeof appAdHomeList> => ({
    llTaskListVo: tasksOf(me, false),
    lkTaskListVo: tasksOf(me, true),
  }),
  'POST /api/ad/adTaskSetting/getHomeCardReceiptRecordList': ({
    me,
  }): ReplyTo<typeof CardReceiptRecordList> =>
    cardOrders
      .filter(({ personId }) => personId === me.id)
      .map(({ id, taskId, okAt, shippingStatus }) => ({
        taskId,
        adWatchId: `${me.id}-${taskId}`,
        receiptId: id,
        taskName: adTasks.find((task) => task.id === taskId)?.taskName ?? '早期领卡活动',
        okTime: timeText(okAt),
        shippingStatus,
      })),
  [`POST ${record}/addCardHolderDeliveryAddress`]: ({ me, body }) => {
    const order =
      cardOrders.find(({ personId, taskId }) => personId === me.id && taskId === body.taskId) ??
      refuse('请先完成领卡任务')
    if (order.address) refuse('该任务已领卡')
    const address = texts(body, ['taskId', 'watchId', 'name', 'phone', 'detailedAddress'])
    const region = texts(body, [
      ...['province', 'city', 'district'],
      ...['provinceCode', 'cityCode', 'districtCode'],
    ])
    Object.assign(order, { address: { ...address, ...region } as unknown as DeliveryForm, shippingStatus: 0 })
  },
  [`GET ${record}/getLogisticsInfo/:id`]: (ask): ReplyTo<typeof getLogisticsInfo> => {
    const { id, trace, silent, shippingStatus } = ownOrder(ask)
    if (!shippingStatus) return { logisticsCompany: '', trackingNumber: '', logisticsInfo: '' }
    return {
      logisticsCompany: '松枝速运',
      trackingNumber: `SZ2026${id.slice(1).padStart(6, '0')}`,
      logisticsInfo: JSON.stringify(
        silent ? { returnCode: 500, message: '快递公司暂无轨迹' } : { returnCode: 200, data: trace },
      ),
    }
  },
  [`GET ${record}/getLogisticsUser/:id`]: (ask): ReplyTo<typeof getLogisticsUser> => {
    const { address } = ownOrder(ask)
    if (!address) return null
    const { name, phone, province, city, district, detailedAddress } = address
    return { name, phone, detailedAddress: `${province}${city}${district}${detailedAddress}` }
  },
})
