const digits = '零一二三四五六七八九'
const places = ['', '十', '百', '千', '万', '十', '百', '千', '亿', '十']

/** A whole number in Chinese numerals: 100001000 is 一亿零一千. None for what is no number. */
export function ArabiSimplified(text: string | number): string | undefined {
  const plain = String(text).replace(/[,\s]/g, '')
  if (!/^\d+(\.\d*)?$/.test(plain)) return undefined
  const whole = plain.split('.')[0]!
  if (whole.length > places.length) return ''
  return [...whole]
    .map((digit, index) => {
      const place = places[whole.length - 1 - index]!
      return digit === '0' && !'万亿'.includes(place) ? '零' : digits[Number(digit)]! + place
    })
    .join('')
    .replace(/零+/g, '零')
    .replace('亿零万', '亿零')
    .replace(/零([万亿])/g, '$1')
    .replace(/零+/g, '零')
    .replace(/^一十/, '十')
    .replace(/零$/, '')
}

type DatePart = 'y' | 'm' | 'd' | 'h' | 'mm' | 'ss' | 'ymd' | 'hmmss'

/** One part of a date, or the date as a text: "ymd" 2027/1/2, "hmmss" 8:05:00, both of them without a part. */
export function getNewDate(part?: DatePart, pad = false, date: Date | string | number = new Date()) {
  const of = new Date(date)
  const written = (value: number) => (pad && value < 10 ? `0${value}` : value)
  const [m, d] = [of.getMonth() + 1, of.getDate()].map(written)
  const [h, mm, ss] = [of.getHours(), of.getMinutes(), of.getSeconds()].map(written)
  const y = of.getFullYear()
  const [ymd, hmmss] = [`${y}/${m}/${d}`, `${h}:${mm}:${ss}`]
  const parts = { y, m, d, h, mm, ss, ymd, hmmss }
  return part && part in parts ? parts[part] : `${ymd} ${hmmss}`
}
