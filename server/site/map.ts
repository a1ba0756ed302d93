/*
 * Tells what stands at a position, finds places by name around one, and draws the map tiles that
 * show them. Degrees become world pixels, and these become block numbers, from which chance
 * derives names, street shifts and house sizes, with a different salt for each purpose. Search and
 * drawing share the naming functions, so a found place has the name that its block shows on the
 * map. Changing a salt, a word list or the block size therefore rebuilds the whole town.
 */
import { districtAt, regionOf } from './regions.ts'

/*
 * A town without end that exists nowhere: streets in a grid, and between them blocks with a place each. All of it
 * follows from the position, so nothing is stored. Lengths are pixels of the closest zoom, about half a metre.
 */
const closest = 18
const world = 256 * 2 ** closest
const block = 512
/** Every fourth street is a main road; between those lie the quarters. */
const quarter = 4 * block

/** A number from 0 to 1 that is always the same for a place. */
function chance(x: number, y: number, salt: number): number {
  // Math.imul keeps the product within 32 bits, where a plain multiplication would lose its low
  // digits.
  const mixed = Math.imul(x ^ Math.imul(y, 0x9e3779b1) ^ Math.imul(salt, 0x85ebca6b), 0xc2b2ae35)
  // The unsigned shift removes the sign, and the division keeps the result below 1, which pick
  // needs so as not to reach past the end of a list.
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32
}
const pick = <T>(list: readonly T[], share: number): T => list[Math.floor(share * list.length)] as T

const names = '松枝 梧桐 云雀 青禾 白鹭 银杏 桂花 枫林 柳岸 竹溪 荷塘 杏园 海棠 玉兰 紫藤 芦苇'.split(' ')
const kinds = '小区 大厦 学校 市场 花园 宾馆 医院 广场'.split(' ')

type Axis = 0 | 1
/**
 * A street lies up to 0.35 of a block, about 179 pixels, behind its grid line. That breaks the
 * regular look, yet neighbours never change places.
 */
const streetAt = (index: number, axis: Axis) => (index + chance(index, axis, 1) * 0.35) * block
const isMain = (index: number) => index % 4 === 0
const streetName = (index: number, axis: Axis) =>
  `${pick(names, chance(index, axis, 2))}${isMain(index) ? '大道' : axis ? '街' : '路'}`

function quarterKind(x: number, y: number): 'park' | 'lake' | 'town' {
  // Dividing by four first gives all 16 blocks of a quarter the same share, and so the same kind:
  // 0.05 is a park, 0.1 a lake, 0.5 town.
  const share = chance(Math.floor(x / 4), Math.floor(y / 4), 3)
  return share < 0.08 ? 'park' : share < 0.14 ? 'lake' : 'town'
}

const placeName = (x: number, y: number) =>
  pick(names, chance(x, y, 4)) +
  { park: '公园', lake: '湖', town: pick(kinds, chance(x, y, 5)) }[quarterKind(x, y)]

/**
 * The Web Mercator projection: x grows to the east and y to the south, with 0°, 0° in the middle.
 * At the poles y has no finite value.
 */
const toWorld = (longitude: number, latitude: number) => {
  const sine = Math.sin((latitude * Math.PI) / 180)
  return {
    x: ((longitude + 180) / 360) * world,
    y: (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * world,
  }
}
/**
 * The inverse of toWorld. Six decimals are finer than a pixel of the closest zoom.
 */
const toDegrees = (x: number, y: number) => ({
  longitude: Number(((x / world) * 360 - 180).toFixed(6)),
  latitude: Number(((Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / world))) * 180) / Math.PI).toFixed(6)),
})

function describe(x: number, y: number, longitude: number, latitude: number) {
  const [province, city, district] = (regionOf(districtAt(longitude, latitude)) ?? []).map(({ name }) => name)
  const number = 1 + Math.floor(chance(x, y, 6) * 200)
  // Where province and city have the same name, it is written once.
  const town = province === city ? city : `${province}${city}`
  return {
    name: placeName(x, y),
    address: `${town}${district}${streetName(y, 1)}${number}号`,
    longitude,
    latitude,
    ad_info: { province, city, district },
  }
}

export type MapPlace = ReturnType<typeof describe>

/** What stands at a point. */
export function placeAt(longitude: number, latitude: number): MapPlace {
  // The block gives the name and the address, but the answer keeps the very point that was asked
  // for.
  const { x, y } = toWorld(longitude, latitude)
  return describe(Math.floor(x / block), Math.floor(y / block), longitude, latitude)
}

/** Places in the neighbourhood with such a name or address, the nearest first. */
export function findPlaces(words: string, longitude: number, latitude: number): MapPlace[] {
  const here = toWorld(longitude, latitude)
  const [x, y] = [Math.floor(here.x / block), Math.floor(here.y / block)]
  const found: { away: number; place: MapPlace }[] = []
  // Looks at 41 by 41 blocks, with the asked one in the middle; what lies further off isn't found.
  for (let right = -20; right <= 20; right++) {
    for (let down = -20; down <= 20; down++) {
      // A little past the half, because the street takes up the start of the block. The point
      // still falls into the same block, so placeAt gives it the same name.
      const middle = toDegrees((x + right + 0.6) * block, (y + down + 0.6) * block)
      const place = describe(x + right, y + down, middle.longitude, middle.latitude)
      // Empty words match everything and so give the nearest 20. The distance is squared and
      // counted in blocks, which is enough for sorting.
      if (`${place.address}${place.name}`.includes(words)) found.push({ away: right ** 2 + down ** 2, place })
    }
  }
  return found
    .sort((a, b) => a.away - b.away)
    .slice(0, 20)
    .map(({ place }) => place)
}

/** The numbers from one street before a stretch to one behind it. */
const across = (from: number, length: number, step = 1) => {
  // Starts one step early, because shifted streets, wide lines and labels reach in from the
  // neighbour. From 1024 over 256 pixels gives 1, 2, 3, 4; in steps of 4 it gives -4, 0, 4, 8,
  // always multiples of the step.
  const first = Math.floor(from / block / step) * step - step
  return Array.from({ length: Math.ceil(length / block / step) + 3 }, (_, index) => first + index * step)
}

/** A square piece of the map as SVG. */
export function drawTile(zoom: number, column: number, row: number): string {
  /** How much of the world a pixel of the piece holds. */
  const scale = 2 ** (closest - zoom)
  // Everything is drawn in world pixels from the tile's corner, and the view box shrinks it to
  // 256. At zoom 16 a side is 1024.
  const side = 256 * scale
  const [left, top] = [column * side, row * side]
  const near = zoom >= 16
  /** From afar only the great roads are drawn. */
  const step = 4 ** Math.max(0, Math.ceil((14 - zoom) / 2))
  // SVG paints in this order, so quarters come first, then houses, streets and labels.
  const parts: string[] = []

  const box = (x: number, y: number, width: number, height: number, look: string) =>
    parts.push(`<rect x="${x - left}" y="${y - top}" width="${width}" height="${height}" ${look}/>`)

  for (const x of zoom < 12 ? [] : across(left, side, 4)) {
    for (const y of across(top, side, 4)) {
      const kind = quarterKind(x, y)
      const look = { park: 'fill="#cfe6c4"', lake: `fill="#a9d3ea" rx="${quarter / 3}"`, town: '' }[kind]
      if (look) box(x * block + 160, y * block + 160, quarter - 160, quarter - 160, look)
    }
  }
  if (near) {
    for (const x of across(left, side)) {
      for (const y of across(top, side)) {
        if (quarterKind(x, y) !== 'town') continue
        // Four houses, two by two. They start at 220, behind the street, and are at most 130 wide,
        // so the first ends by 350, before the next at 370, and that one by 500, inside the block
        // of 512.
        for (const place of [0, 1, 2, 3]) {
          const [width, height] = [60 + chance(x, y, 10 + place) * 70, 50 + chance(x, y, 20 + place) * 70]
          box(
            x * block + 220 + (place % 2) * 150,
            y * block + 220 + (place >> 1) * 150,
            width,
            height,
            'fill="#dedbd2"',
          )
        }
      }
    }
  }

  const lines: [axis: Axis, index: number, at: number][] = [
    ...across(left, side, step).map((index): [Axis, number, number] => [0, index, streetAt(index, 0) - left]),
    ...across(top, side, step).map((index): [Axis, number, number] => [1, index, streetAt(index, 1) - top]),
  ]
  // Main roads go last, so that they run unbroken over the smaller streets at crossings.
  lines.sort(([, a], [, b]) => Number(isMain(a)) - Number(isMain(b)))
  for (const [axis, index, at] of lines) {
    // Multiplied by the scale, so that the width holds on the screen: at zoom 16 a main road is 8
    // pixels wide and another street 4.
    const width = scale * (isMain(index) ? Math.max(3, zoom - 8) : Math.max(1.5, zoom - 12))
    const path = axis ? `M0 ${at}H${side}` : `M${at} 0V${side}`
    parts.push(`<path d="${path}" stroke="${isMain(index) ? '#f7c873' : '#fff'}" stroke-width="${width}"/>`)
  }

  // Scaling keeps the letters equally large at each zoom. The word "tall" in the look also turns
  // the text along a vertical street.
  const write = (x: number, y: number, text: string, look: string) =>
    parts.push(
      `<text transform="translate(${x - left} ${y - top}) scale(${scale})${look.includes('tall') ? ' rotate(90)' : ''}" ${look}>${text}</text>`,
    )
  if (zoom >= 14) {
    // One label per quarter and direction. Only each fourth street is visited, so these are the
    // main roads.
    for (const x of across(left, side, 4)) {
      for (const y of across(top, side, 4)) {
        write((x + 2.6) * block, streetAt(y, 1), streetName(y, 1), 'fill="#7a5a1e"')
        write(streetAt(x, 0), (y + 2.6) * block, streetName(x, 0), 'fill="#7a5a1e" class="tall"')
      }
    }
  }
  if (near) {
    for (const x of across(left, side)) {
      for (const y of across(top, side))
        write((x + 0.65) * block, (y + 0.65) * block, placeName(x, y), 'fill="#3d4654"')
    }
  }

  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 ${side} ${side}" font-family="sans-serif" font-size="12" text-anchor="middle" dominant-baseline="central" paint-order="stroke" stroke-linejoin="round">
<style>text{stroke:#fff;stroke-width:3px}</style><rect width="${side}" height="${side}" fill="#f1f0ea"/>${parts.join('')}</svg>`
}
