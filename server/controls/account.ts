import { refuse } from '../answers.ts'
import { OpenApp, type Control } from '../controls.ts'
import { sampleLogins, storageOf } from '../site/logins.ts'
import { opinions } from '../site/opinions.ts'
import { personByMobile } from '../site/people.ts'
import { smsCodes } from '../site/smsCodes.ts'
import { timeText } from '../site/time.ts'

export default [
  {
    title: '登录',
    about: '免验证码，直接进入应用。localhost 和 two.localhost 是两部手机，可以同时登录两个人。',
    rows: () =>
      sampleLogins.map(({ name, mobile, password, about }) => ({
        text: name,
        about: `${about}。${mobile}，密码 ${password}`,
        button: '登录',
        row: mobile,
      })),
    act: ({ row }) => new OpenApp(storageOf(personByMobile(row) ?? refuse('这个账号已经注销'))),
  },
  {
    title: '短信验证码',
    about: '应用要求的验证码会出现在这里，五分钟内有效。',
    rows: () =>
      smsCodes.slice(0, 3).map(({ mobile, code, sentAt }) => ({
        text: code,
        about: `${mobile}　${timeText(sentAt.getTime()).slice(11)}`,
      })),
  },
  {
    title: '意见反馈',
    about: '应用里提交的意见会出现在这里。',
    rows: () => opinions.slice(0, 3).map(({ text, contact }) => ({ text, about: contact })),
  },
  {
    title: '照片、视频和二维码',
    rows: () => [
      { text: '示例照片', about: '身份证、人脸和营业执照，用于认证和登记', href: '/sample/pictures' },
      { text: '示例视频', about: '下载后可以从相册选择', href: '/sample/clips/site.mp4' },
      { text: '示例二维码', about: '邀请码，用于扫码加入项目', href: '/sample/codes' },
    ],
  },
] satisfies Control[]
