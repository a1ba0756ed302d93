/** Somebody who can sign in to the sample site. */
export interface Person {
  id: string
  name: string
  mobile: string
  password: string
}

export const people: Person[] = [
  { id: '1001', name: '周建国', mobile: '13800000001', password: 'kestrova1' },
  { id: '1002', name: '林晓', mobile: '13800000002', password: 'kestrova2' },
]

/** The tokens that were given out, by the person who holds them. */
export const signedIn = new Map<string, Person>()
