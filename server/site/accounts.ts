import { people, type Person } from './people.ts'

/** Somebody new: a phone number and a password, nothing else is known of them. */
export function register(mobile: string, password: string): Person {
  const id = String(Math.max(...people.map((one) => Number(one.id))) + 1)
  const person: Person = {
    id,
    userCode: `KS${id}`,
    name: `用户${mobile.slice(-4)}`,
    mobile,
    password,
    avater: '',
    gender: '1',
    realNameState: 'N',
    idCardNo: '',
    nation: '',
    nativePlace: '',
    address: '',
    birthday: '',
    email: '',
  }
  people.push(person)
  return person
}

/** Nobody can sign in with the account any more; what the company knows of its person stays. */
export const closeAccount = (person: Person) => void Object.assign(person, { mobile: '', password: '' })
