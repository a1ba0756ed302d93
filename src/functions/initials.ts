/**
 * Surnames that are read otherwise than the character alone, and those that aren't among the common characters, by
 * their initial.
 */
const surnames: Record<string, string> = {
  B: '贲邴',
  C: '褚岑晁谌',
  D: '窦笪',
  F: '酆',
  G: '句郜缑',
  H: '扈郈郇',
  J: '嵇郏暨蹇隽',
  K: '夔阚蒯邝',
  L: '栾蔺郦逯',
  M: '闵缪宓祢',
  N: '乜',
  O: '区',
  P: '繁逄濮',
  Q: '仇裘麴璩瞿阙谯亓覃綦郄',
  R: '芮',
  S: '单召折莘殳厍佘眭',
  T: '滕钭邰佟仝庹',
  W: '邬隗仵',
  X: '解奚荀郗胥冼禤',
  Y: '乐於羿晏庾闫鄢',
  Z: '翟查臧昝訾竺仉禚',
}
const doubleSurnames: Record<string, string> = { 万俟: 'M', 尉迟: 'Y', 长孙: 'Z', 澹台: 'T' }

const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'

/** `starts` has the first character of each letter; the last one that isn't behind a character tells its letter. */
const letterWhere = (starts: string, isBehind: (start: string) => boolean) =>
  letters[[...starts].filter((start) => !isBehind(start)).length - 1]

/**
 * The 3755 common characters in the order of their readings: so an old Chinese character set has them, which every
 * browser can decode.
 */
let common = ''
const firstOfCommon = '啊芭擦搭蛾发噶哈击喀垃妈拿哦啪期然撒塌挖昔压匝'
function readCommon() {
  const bytes: number[] = []
  for (let row = 0xb0; row <= 0xd7; row++)
    for (let cell = 0xa1; cell <= (row === 0xd7 ? 0xf9 : 0xfe); cell++) bytes.push(row, cell)
  return new TextDecoder('gbk').decode(new Uint8Array(bytes))
}

/** Browsers put all others in the order of their readings, too, unless they have come without that table. */
function letterByOrder(character: string) {
  order ??= new Intl.Collator('zh-Hans-u-co-pinyin').compare
  const isBehind = (start: string, other: string) => order!(start, other) > 0
  const isOrdered = [...firstOfAll].every((start, at, all) => !at || isBehind(start, all[at - 1]!))
  return isOrdered ? letterWhere(firstOfAll, (start) => isBehind(start, character)) : undefined
}
/** It takes a slow phone a while to make, and few names need it. */
let order: Intl.Collator['compare'] | undefined
const firstOfAll = '阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他穵夕丫匝'

/** The letter with which a name begins in pinyin; none for digits, signs and what nobody can read. */
export function initialOf(name: string): string | undefined {
  const [first = ''] = name
  if (/[a-z]/i.test(first)) return first.toUpperCase()
  if (!/\p{Script=Han}/u.test(first)) return undefined
  const surname =
    doubleSurnames[name.slice(0, 2)] ??
    Object.keys(surnames).find((letter) => surnames[letter]!.includes(first))
  if (surname) return surname

  common ||= readCommon()
  const place = common.indexOf(first)
  return place < 0
    ? letterByOrder(first)
    : letterWhere(firstOfCommon, (start) => common.indexOf(start) > place)
}
