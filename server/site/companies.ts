import { checkCharacter } from '../../src/functions/creditCode.ts'
import { plain } from '../plain.ts'
import { marked } from './idCards.ts'
import { firms } from './projects.ts'

/** What is printed on a business licence. */
export interface Licence {
  name: string
  code: string
  address: string
}

/** Registered by no authority: 990106 is no district's number. */
export const creditCodeOf = (number: number) => {
  const start = `91990106MA2K${String(number).padStart(5, '0')}`
  return start + checkCharacter(start)
}

/** The licences that lie before the camera: a good photo shows the first, one of "somebody else's" the second. */
export const licences: [Licence, Licence] = [
  { name: '松枝建筑劳务有限公司', code: creditCodeOf(88), address: '松枝镇梧桐巷8号' },
  { name: '白鹭湾装配式建筑科技有限公司', code: creditCodeOf(89), address: '松枝镇荷塘路16号2幢' },
]

export function licenceIn(picture: Buffer): Licence | undefined {
  if (marked(picture, 'unread')) return undefined
  return licences[marked(picture, 'stranger') ? 1 : 0]
}

export const licencePicture = ({ name, code, address }: Licence) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="700" viewBox="0 0 1000 700" font-family="sans-serif" font-size="26" fill="#17202c">
  <rect width="1000" height="700" fill="#fdf8ea" /><rect x="24" y="24" width="952" height="652" fill="none" stroke="#c9a24a" stroke-width="8" />
  <text x="500" y="120" font-size="60" letter-spacing="18" text-anchor="middle">营业执照样本</text>
  <text x="80" y="210">统一社会信用代码　${plain(code)}</text>
  <text x="80" y="300">名称　　${plain(name)}</text><text x="80" y="360">类型　　有限责任公司</text>
  <text x="80" y="420">住所　　${plain(address)}</text><text x="80" y="480">营业期限　长期</text>
  <circle cx="820" cy="540" r="80" fill="none" stroke="#d92d32" stroke-width="6" /><text x="820" y="550" fill="#d92d32" text-anchor="middle">示例工地</text>
  <text x="80" y="640" font-size="20" fill="#5f6b7a">仅供试用，不是证照</text>
</svg>`

/** A company as the main server keeps it, with whoever registered it. */
export interface Company {
  id: string
  ownerId: string
  name: string
  businessLicense: string
  businessLicensePic: string
  province: string
  city: string
  county: string
  address: string
  createTime: string
}

const hangzhou = { province: '330000', city: '330100', county: '330106' }

function founded(number: number, name: string, address: string, day: string): Company {
  // Some were registered before photos were asked for.
  const businessLicensePic = number % 5 === 4 ? '' : `/sample/licences/${number}`
  const createTime = `${day} 09:${String(10 + number).slice(-2)}:00`
  return {
    ...hangzhou,
    id: String(number),
    ownerId: '1001',
    name,
    address,
    businessLicense: creditCodeOf(number),
    businessLicensePic,
    createTime,
  }
}

const branches =
  '宁波 温州 嘉兴 湖州 绍兴 金华 衢州 舟山 台州 丽水 南京 苏州 无锡 常州 南通 合肥 芜湖 南昌 九江 福州'

/** The newest first, as the server lists them. */
export const companies: Company[] = [
  founded(
    3,
    '松科绿建（云栖湾）装配式建筑与地下综合管廊工程技术服务有限责任公司',
    '浙江省杭州市西湖区云栖路108号云栖湾科创中心3号楼东侧裙房二层201至209室',
    '2026-11-20',
  ),
  founded(2, '云雀机电安装有限公司', '浙江省杭州市拱墅区北站路6号', '2026-08-03'),
  founded(1, firms.contractor.name, '浙江省杭州市西湖区梧桐路18号', '2026-03-15'),
  ...branches
    .split(' ')
    .map((city, index) =>
      founded(
        index + 4,
        `${firms.contractor.name}${city}分公司`,
        `${city}市松枝路${index + 1}号`,
        '2025-06-18',
      ),
    ),
]
