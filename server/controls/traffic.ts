/*
 * Steers the traffic cards: switches a card off or on, counts a watched ad and moves an order on.
 * Every act finds its card, task or order by the id sent back and refuses an unknown one before
 * changing anything.
 */
import { refuse } from '../answers.ts'
import { foundPerson, personField, type Control } from '../controls.ts'
import { personOf } from '../site/people.ts'
import { adTasks, cardOrders, moveOn, orderOf, trafficCards, watchAd } from '../site/trafficCards.ts'

export default [
  {
    title: '流量卡',
    about: '停用或恢复一张卡。',
    rows: () =>
      trafficCards.map(({ number, status, holder }) => ({
        text: number,
        about: `${status}　${personOf(holder)?.name ?? '未绑定'}`,
        button: status === '禁用' ? '恢复' : '停用',
        row: number,
      })),
    act({ row }) {
      const card = trafficCards.find(({ number }) => number === row) ?? refuse('没有这张卡')
      // Only 禁用 leads back to 启用; a card in any other state becomes 禁用, which matches the button
      // shown in its row.
      card.status = card.status === '禁用' ? '启用' : '禁用'
      return `${card.number}：${card.status}`
    },
  },
  {
    title: '看完一个广告',
    about: '应用本身不播放广告，由服务器计数。',
    fields: () => [
      personField('person', '谁', '1003'),
      { name: 'task', label: '任务', options: adTasks.map(({ id, taskName }) => [id, taskName] as const) },
    ],
    button: '计一次',
    act({ person, task: id }) {
      const task = adTasks.find((one) => one.id === id) ?? refuse('没有这个任务')
      return `${foundPerson(person).name}：${watchAd(foundPerson(person).id, task)}/${task.adNumber}`
    },
  },
  {
    title: '流量卡订单',
    about: '让快递走一步。',
    // The first entry of the trace describes an order. While there is none, the address decides:
    // with one the order waits for dispatch, without one for the address.
    rows: () =>
      cardOrders.map(({ id, personId, trace, address }) => ({
        text: `${personOf(personId)?.name}的订单`,
        about: trace[0]?.context ?? (address ? '待发货' : '待填写地址'),
        button: '下一步',
        row: id,
      })),
    act: ({ row }) => moveOn(orderOf(row) ?? refuse('没有这个订单')),
  },
] satisfies Control[]
