/*
 * Draws identity cards, faces and business licences as SVG text, in versions that can be read and
 * versions that can't. Small helpers return fragments, which card and face wrap into whole
 * pictures. The list is built anew at each call, so the front of the card follows what cardAtHand
 * returns then.
 */
import { licencePicture, licences } from './companies.ts'
import { cardAtHand } from './idCards.ts'

/** Pictures to photograph or choose on a phone. What stands in `mark` travels behind the picture's last byte. */
export interface SamplePicture {
  name: string
  about: string
  svg: string
  /**
   * Left out where the picture is to count as complete, readable and the person's own.
   */
  mark?: 'unread' | 'stranger' | 'partial'
}

/**
 * The content has to be SVG markup in the card's 856 by 540 units; it comes after the background
 * and so lies on top.
 */
const card = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="856" height="540" viewBox="0 0 856 540" font-family="sans-serif" font-size="28">
  <rect width="856" height="540" rx="36" fill="#dcecf5" />
  <path d="M0 400c140-90 260 60 430-30s270-60 426 10v124a36 36 0 0 1-36 36H36a36 36 0 0 1-36-36z" fill="#c9e0ee" />
  ${content}
</svg>`

/**
 * Drawn around its own origin, about 110 to each side and from -92 to 260 in height, so whoever
 * uses it has to move it into view. The shoulders come first, because later shapes cover them.
 */
const head = (hair: string, skin: string) => `
  <path d="M-110 260c4-90 50-125 110-125s106 35 110 125z" fill="#5f6b7a" />
  <ellipse cy="30" rx="66" ry="84" fill="${skin}" />
  <path d="M-72 30c-10-90 30-122 72-122s82 32 72 122c-10-40-24-58-72-58s-62 18-72 58z" fill="${hair}" />
  <path d="M-30 30h8M22 30h8M-18 74c10 9 26 9 36 0" stroke="#17202c" stroke-width="7" stroke-linecap="round" fill="none" />`

function front(): string {
  const { name, gender, nation, birthday, address, idCardNo } = cardAtHand()
  // Number drops leading zeros, so a birthday of 1990-03-05 reads 1990, 3 and 5.
  const [year, month, day] = birthday.split('-').map(Number)
  const rows = [
    ['姓名', name],
    ['性别', `${gender === '1' ? '男' : '女'}　　民族　${nation.replace(/族$/, '')}`],
    ['出生', `${year} 年 ${month} 月 ${day} 日`],
    ['住址', address],
  ]
  // Rows stand 74 apart, at 96, 170, 244 and 318, which leaves room for the number at 470.
  const lines = rows.map(
    ([label, text], row) =>
      `<text x="56" y="${96 + row * 74}" fill="#2f6f9c">${label}</text><text x="140" y="${96 + row * 74}">${text}</text>`,
  )
  return `${lines.join('')}
  <text x="56" y="470" fill="#2f6f9c">公民身份号码</text><text x="290" y="470" font-size="34">${idCardNo}</text>
  <g transform="translate(690 170) scale(.95)">${head('#17202c', '#f3cfae')}</g>
  <text x="600" y="520" font-size="18" fill="#5f6b7a">仅供试用，不是证件</text>`
}

const back = `
  <path d="M140 70l22 46 50 6-37 35 10 50-45-25-45 25 10-50-37-35 50-6z" fill="#c0453c" />
  <text x="260" y="130" font-size="40">示例工地</text><text x="260" y="200" font-size="56">身 份 证 样 本</text>
  <text x="160" y="410" fill="#2f6f9c">签发机关</text><text x="310" y="410">松枝镇公安局</text>
  <text x="160" y="470" fill="#2f6f9c">有效期限</text><text x="310" y="470">2020.01.01-2040.01.01</text>
  <text x="600" y="520" font-size="18" fill="#5f6b7a">仅供试用，不是证件</text>`

/**
 * The view starts at -120, -160 to put the head's origin inside, and ends at 200, which cuts off
 * the shoulders.
 */
const face = (hair: string, skin: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="720" viewBox="-120 -160 240 360">
  <rect x="-120" y="-160" width="240" height="360" fill="#eef1f5" />${head(hair, skin)}
</svg>`

/**
 * The spoilt versions change the finished text, and replace touches only the first match, the root
 * tag. Starting the view at 190 cuts off the card's left part. The blurred card filters its
 * content alone, while the blurred licence is filtered as a whole.
 */
export const samplePictures = (): SamplePicture[] => [
  { name: '身份证正面', about: '能识别', svg: card(front()) },
  { name: '身份证背面', about: '能识别', svg: card(back) },
  {
    name: '不完整的身份证背面',
    about: '扫描不完整',
    svg: card(back).replace('viewBox="0 0', 'viewBox="190 0'),
    mark: 'partial',
  },
  {
    name: '模糊的身份证',
    about: '识别不出来',
    svg: card(
      `<filter id="b"><feGaussianBlur stdDeviation="9" /></filter><g filter="url(#b)">${front()}</g>`,
    ),
    mark: 'unread',
  },
  { name: '本人的脸', about: '比对通过', svg: face('#17202c', '#f3cfae') },
  { name: '别人的脸', about: '比对失败', svg: face('#9a6a3a', '#d9a37c'), mark: 'stranger' },
  { name: '营业执照', about: '能识别', svg: licencePicture(licences[0]) },
  { name: '另一张营业执照', about: '能识别', svg: licencePicture(licences[1]), mark: 'stranger' },
  {
    name: '模糊的营业执照',
    about: '识别不出来',
    svg: licencePicture(licences[0]).replace('<svg', '<svg style="filter: blur(9px)"'),
    mark: 'unread',
  },
]
