/*
 * Visits the personal pages and those that check an identity, from signed out to a finished face
 * check. The camera stops press the page's own buttons and wait for what follows each picture.
 * Card data come from the manager's record on the server, which is read while the module loads.
 */
import { personOf } from '../../server/site/people.ts'
import { people, top, type Stop } from '../stop.ts'

/** The manager's own card, so that the tour leaves everybody as they are. */
const { name, nation, address, idCardNo } = personOf(people.manager)!
/**
 * Name, nation, address and number come from the record above; a missing manager would already
 * have thrown there, on import. The two pictures are mere placeholders.
 */
const dataItem = { name, gender: 1, nation, address, idCardNo, idCardFront: 'front', idCardBack: 'back' }

export default [
  { path: 'pages/my/index', as: 'nobody', about: 'signed out' },
  { path: 'pages/my/index', as: 'newcomer', about: 'not verified' },
  {
    path: 'pages/my/ourist/tourist',
    as: 'nobody',
    steps: async (phone) => {
      await top(phone).getByText('客服热线').click()
      await phone.getByText('前往登录').waitFor()
    },
  },
  { path: 'pages/my/personal' },
  { path: 'pages/my/name' },
  { path: 'pages/my/Noname' },
  {
    path: 'pages/card/notification',
    as: 'newcomer',
    steps: async (phone) => {
      await top(phone).getByText('立即认证').click()
      await top(phone).getByText('身份证认证').waitFor()
    },
  },
  { path: 'pages/card/prompt', as: 'nobody' },
  { path: 'pages/card/phone' },
  {
    path: 'pages/card/index',
    as: 'newcomer',
    steps: async (phone) => {
      // Front, then back. Waiting for the button that deletes the picture makes sure that one side
      // is done before the next is begun.
      for (const side of ['请扫描身份证正面', '请扫描身份证背面']) {
        await top(phone).getByRole('button', { name: side }).click()
        await phone.getByRole('button', { name: '拍照' }).click()
        await top(phone)
          .getByRole('button', { name: `${side}：删除照片` })
          .waitFor()
      }
      await top(phone).getByText('下一步').click()
      await top(phone).getByText('孙启航').waitFor()
    },
  },
  { path: 'pages/card/complete', query: { dataItem } },
  {
    path: 'pages/card/capture',
    query: { dataItem },
    steps: async (phone) => {
      await top(phone).getByText('人脸抓拍并完成认证').click()
      await phone.getByText('确定').click()
      await top(phone).getByRole('button', { name: '拍照' }).click()
      await top(phone).getByText('使用照片').waitFor()
      // A cheap phone closes the app while its camera is open.
      await phone.reload()
      // No second picture is taken after the reload: the one from before must be offered again, so
      // it has to outlast the page.
      await top(phone).getByText('使用照片').click()
      await phone.getByText('实名成功').waitFor()
    },
  },
  { path: 'pages/camera/index' },
  { path: 'pages/my/newfile' },
] satisfies Stop[]
