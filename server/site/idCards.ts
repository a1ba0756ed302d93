import { idCardOf, people, type Person } from './people.ts'

/** What is printed on an ID card. */
export type IdCard = Pick<
  Person,
  'name' | 'gender' | 'nation' | 'address' | 'idCardNo' | 'birthday' | 'nativePlace'
>

function card(
  number: number,
  name: string,
  gender: Person['gender'],
  birthday: string,
  nation = '汉族',
): IdCard {
  const nativePlace = nation === '汉族' ? '江西上饶' : '新疆喀什'
  const address = `${nativePlace}松枝镇梧桐巷${number}号`
  return {
    name,
    gender,
    birthday,
    nation,
    nativePlace,
    address,
    idCardNo: idCardOf(birthday, number, gender),
  }
}

/** The cards of people who are yet to prove who they are. */
const cards = [
  card(5, '孙启航', '1', '1999-09-09'),
  card(61, '古丽米热·阿不都克里木', '2', '1994-06-17', '维吾尔族'),
  card(62, '贺春生', '1', '1989-02-26'),
  card(63, '蓝秋菊', '2', '1991-10-08'),
  card(64, '段石磊', '1', '1985-12-13'),
]

export const holderOf = (idCardNo: string) => people.find((one) => one.idCardNo === idCardNo)

/** Whose card lies before the camera. Once all are verified, the last one comes again and is refused. */
export const cardAtHand = (): IdCard => cards.find((one) => !holderOf(one.idCardNo)) ?? cards.at(-1)!

/** A sample picture carries its meaning behind its last byte; every other picture is a good one. */
export const marked = (picture: Buffer, meaning: 'unread' | 'stranger' | 'partial') =>
  picture.includes(`kestrova:${meaning}`)
