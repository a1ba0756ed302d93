/*
 * Composes a portrait as SVG text from layers. The person's number chooses colours and mouth, the
 * gender the hair, and the first membership decides between office clothes and a vest with a
 * helmet. Nothing is random or stored, so the picture changes only when these data do.
 */
import type { Person } from './people.ts'
import { membershipsOf } from './memberships.ts'

/**
 * Choices go by remainder, so a colour added to or moved within a list changes the look of people
 * who exist already.
 */
const skins = ['#f6d3b3', '#eec19a', '#dfa97e', '#c98f63']
const hairs = ['#1d232e', '#2c2420', '#3a2d27', '#17202c']
const walls = ['#dbe8f6', '#e3efe6', '#f4e8d6', '#ece4f2', '#e2eef0', '#f3e2df']

/** On a site the colour of the helmet tells who somebody is: red manages, white supervises, yellow works. */
const helmets: Record<string, string> = { 总包单位: '#d9383a', 专业分包: '#2f74c9', 监理单位: '#fbfcfd' }

/**
 * Expects a whole number from 0 up.
 */
const pick = <T>(from: readonly T[], number: number) => from[number % from.length]

/**
 * Drawn over the finished head; its brim hides the hairline.
 */
function helmet(colour: string): string {
  return `<path d="M43 66c0-26 14-42 37-42s37 16 37 42z" fill="${colour}" />
  <path d="M73 25h14l3 38H70z" fill="#000" opacity=".1" />
  <path d="M36 68c0-5 4-7 9-7h70c5 0 9 2 9 7 0 4-3 6-7 6H43c-4 0-7-2-7-6z" fill="${colour}" />
  <path d="M43 74h74" stroke="#17202c" stroke-opacity=".25" stroke-width="2" />`
}

/**
 * Goes behind body and face, which leave only its sides visible, while the short hair lies over
 * the forehead.
 */
const longHair = (colour: string) =>
  `<path d="M46 62c0-24 14-36 34-36s34 12 34 36v50c-6 8-14 8-18 2V66H64v48c-4 6-12 6-18-2z" fill="${colour}" />`
const shortHair = (colour: string) =>
  `<path d="M49 74c-4-30 10-46 31-46s35 16 31 46l-5-14c-3-6-8-9-14-10-8 3-20 3-28 0-5 2-8 6-10 11z" fill="${colour}" />`

/** A person's picture, always the same for the same person. */
export function portrait(person: Person): string {
  const number = Number(person.id)
  const place = membershipsOf(person)[0]
  // The factors 7 and 5 make skin and hair run through their lists differently: 1003 gives skin 1
  // and hair 3.
  const skin = pick(skins, number * 7)
  const hair = pick(hairs, number * 5) ?? ''
  const woman = person.gender === '2'
  // 员 matches anywhere in the post's name, so 安全员 also counts as office. Somebody without a
  // membership does, too.
  const office = !place || /员|实习|访客/.test(place.postName)
  const vest = office
    ? `<path d="M66 122l14 18 14-18 6 4-20 34-20-34z" fill="#fff" /><path d="M80 140l5 7-3 13h-4l-3-13z" fill="#b0413c" />`
    : `<path d="M52 128l14-5v37H48zM108 128l-14-5v37h18z" fill="#f26a1b" /><path d="M50 146h16M94 146h16" stroke="#f4f7c5" stroke-width="6" />`
  // The order of the layers matters, as later ones cover earlier ones. A helmet takes the place of
  // short hair or a woman's fringe, but her long hair still shows beneath it. Company types
  // without a colour of their own get yellow.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 160" width="320" height="320">
  <rect width="160" height="160" fill="${pick(walls, number)}" />
  ${woman ? longHair(hair) : ''}
  <path d="M16 160c2-26 18-36 44-40h40c26 4 42 14 44 40z" fill="${office ? '#38506e' : '#51606f'}" />
  <path d="M67 100h26v22c-6 10-20 10-26 0z" fill="${skin}" /><path d="M67 106c8 8 18 8 26 0v6c-8 7-18 7-26 0z" opacity=".12" />
  ${vest}
  ${woman ? '' : `<ellipse cx="80" cy="70" rx="31" ry="34" fill="${hair}" />`}
  <ellipse cx="80" cy="78" rx="30" ry="35" fill="${skin}" />
  <path d="M64 74q5-4 10 0M86 74q5-4 10 0" stroke="${hair}" stroke-width="2.5" stroke-linecap="round" fill="none" />
  <circle cx="69" cy="81" r="3" fill="#17202c" /><circle cx="91" cy="81" r="3" fill="#17202c" />
  <path d="M80 82l-3 10h6" stroke="#000" stroke-opacity=".25" stroke-width="2" fill="none" />
  <path d="M71 ${99 + (number % 2)}q9 ${5 + (number % 4)} 18 0" stroke="#8c3f36" stroke-width="2.5" stroke-linecap="round" fill="none" />
  ${place && !office ? helmet(helmets[place.company.companyType] ?? '#f5b916') : woman ? '' : shortHair(hair)}
  ${woman && office ? `<path d="M48 74c0-32 14-46 32-46s32 14 32 46c-8-6-14-14-18-24-10 12-28 20-46 24z" fill="${hair}" />` : ''}
</svg>`
}
