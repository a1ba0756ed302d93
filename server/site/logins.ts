import { personOf, planPerson, signIn, userRecord, type Person } from './people.ts'

/** The people that `npm start` and the site's own page offer, one for each view that the app has. */
export const sampleLogins = [
  ['1001', '项目经理，三个项目'],
  ['1003', '木工班组工人，一个项目'],
  ['1002', '资料员，个人视图（identityType 2）'],
  ['1004', '访客（identityType 0）'],
  ['1005', '新用户，没有项目，未实名'],
].flatMap(([id, about = '']) => {
  const person = personOf(id)
  return person ? [{ name: person.name, mobile: person.mobile, password: person.password, about }] : []
})

/** What the app has in its storage after a login, by storage key. */
export function storageOf(person: Person): Record<string, unknown> {
  const token = signIn(person)
  return {
    tocken: token,
    '__system:userToken__': token,
    baseUserToken: signIn(person),
    userinfo: userRecord(person),
    IMUserID: person.userCode,
    IMTocken: signIn(person),
    userInfo: { ...planPerson(person), id: Number(person.id), name: person.name, token },
  }
}
