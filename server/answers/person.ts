import type { realNameInfo } from '@/utils/api/account'
import { randomUUID } from 'node:crypto'
import { answers, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { licenceIn } from '../site/companies.ts'
import { fileAt } from '../site/files.ts'
import { cardAtHand, holderOf, marked } from '../site/idCards.ts'
import { userRecord } from '../site/people.ts'

/** The cloud services know the app by the code that `npm start` gives to both. */
function checkCode({ header }: Ask) {
  const code = process.env.VITE_CLOUD_CODE
  if (!code || header('authorization') !== `APPCODE ${code}`) refuse('应用代码无效', 403)
}

/** Each opens the card scanner once. */
const scanTokens = new Set<string>()

function readCard(front: boolean, picture: Buffer) {
  const unread = marked(picture, 'unread')
  const { name, gender, nation, address, idCardNo } = cardAtHand()
  const completeness = marked(picture, 'partial') ? 2 : 1
  if (!front) return { back: { issueBY: unread ? 'undefined' : '松枝镇公安局', completeness } }
  if (unread) return { front: { name: 'undefined' } }
  return {
    front: {
      name,
      idNumber: idCardNo,
      nationality: nation.replace(/族$/, ''),
      address,
      gender: gender === '1' ? '男' : '女',
    },
  }
}

export default answers({
  'POST /app-api/user/realNameState': ({ me }) =>
    whole(me.realNameState === 'Y' ? { code: 200, msg: '已实名' } : { code: 999, msg: '用户未实名' }),
  'POST /app-api/user-real-name-auth/userinfo': ({ me }): ReplyTo<typeof realNameInfo> => {
    const { name, gender, nation, nativePlace, idCardNo, realNameState } = me
    return realNameState === 'Y' ? { name, gender, nation, nativePlace, idCardNo } : refuse('用户未实名')
  },
  'POST /app-api/user/realNameIdCard': ({ guest, query }) => {
    const holder = holderOf(textOf(query.idCard))
    if (holder && holder !== guest) refuse('该身份证已被其他账号实名')
  },
  'POST /app-api/user-real-name-auth/save': ({ me, body }) => {
    const idCardNo = textOf(body.idCardNo)
    if (!idCardNo || !textOf(body.idCardFront) || !textOf(body.idCardBack)) refuse('实名信息不完整')
    if ((holderOf(idCardNo) ?? me) !== me) refuse('该身份证已被其他账号实名')
    Object.assign(me, {
      name: textOf(body.name),
      gender: textOf(body.gender),
      nation: textOf(body.nation),
      address: textOf(body.address),
      nativePlace: textOf(body.address).slice(0, 4),
      avater: textOf(body.avater),
      idCardNo,
      realNameState: 'Y',
    })
    return userRecord(me)
  },

  'POST /ocr/init': (ask) => {
    checkCode(ask)
    const token = randomUUID()
    scanTokens.add(token)
    return whole({ token })
  },
  'POST /ocr/scan': ({ body, files }) => {
    if (!scanTokens.delete(textOf(body.token))) refuse('识别凭证已失效')
    const [picture] = files
    if (!picture) refuse('没有收到照片')
    return whole(readCard(textOf(body.ocrType) === '0', picture.bytes))
  },
  'POST /ai_market/ai_face/ai_face_match_n_vs_m/v1': (ask) => {
    checkCode(ask)
    const photo = fileAt(textOf(ask.body.IMAGE_A)) ?? refuse('照片不存在')
    const 人脸相似度 = marked(photo.bytes, 'stranger') ? 31.5 : 96.2
    return whole({ 人脸比对实体信息: [{ 人脸相似度 }] })
  },
  'POST /api/recoglenliu.do': (ask) => {
    checkCode(ask)
    const licence = licenceIn(Buffer.from(textOf(ask.body.img), 'base64'))
    if (!licence) return whole({ cardsinfo: [] })
    const texts = [licence.code, '', '', '', '', licence.name, '', licence.address]
    return whole({ cardsinfo: [{ items: texts.map((content) => ({ content })) }] })
  },
})
