/* What a fragmented MP4 says of its tracks, in the words in which a media source wants to hear it. */

interface Box {
  type: string
  content: Uint8Array
}

const viewOf = ({ buffer, byteOffset, byteLength }: Uint8Array) =>
  new DataView(buffer, byteOffset, byteLength)

/** The boxes that are there in full. */
function boxesIn(bytes: Uint8Array, from = 0): Box[] {
  const boxes: Box[] = []
  for (let at = from; at + 8 <= bytes.length;) {
    const size = viewOf(bytes).getUint32(at)
    if (size < 8 || at + size > bytes.length) break
    const type = String.fromCharCode(...bytes.subarray(at + 4, at + 8))
    boxes.push({ type, content: bytes.subarray(at + 8, at + size) })
    at += size
  }
  return boxes
}

const inner = (bytes: Uint8Array, ...path: string[]): Uint8Array | undefined =>
  path.reduce<Uint8Array | undefined>(
    (outer, name) => outer && boxesIn(outer).find(({ type }) => type === name)?.content,
    bytes,
  )

const hex = (value: number) => value.toString(16).toUpperCase()

function h264(type: string, [, profile = 0, limits = 0, level = 0]: Uint8Array) {
  return `${type}.${[profile, limits, level].map((value) => hex(value).padStart(2, '0')).join('')}`
}

function h265(type: string, config: Uint8Array) {
  const [, profile = 0] = config
  const [compatible, level = 0] = [viewOf(config).getUint32(2), config[12]]
  const reversed = Number.parseInt([...compatible.toString(2).padStart(32, '0')].reverse().join(''), 2)
  const limits = [...config.subarray(6, 12)]
    .map(hex)
    .join('.')
    .replace(/(\.0)+$|^0$/, '')
  const parts = [
    type,
    ['', 'A', 'B', 'C'][profile >> 6] + String(profile & 31),
    hex(reversed),
    (profile & 32 ? 'H' : 'L') + level,
    limits,
  ]
  return parts.filter(Boolean).join('.')
}

/** The descriptors lie in each other, each with a length of one to four bytes. */
function aac(config: Uint8Array) {
  let at = 4
  const enter = () => {
    at++
    while ((config[at++] ?? 0) & 128);
  }
  enter()
  at += 3
  enter()
  const kind = config[at] ?? 0
  if (kind !== 0x40) return `mp4a.${hex(kind)}`
  at += 13
  enter()
  const [first = 0, second = 0] = config.subarray(at)
  const object = first >> 3
  return `mp4a.40.${object === 31 ? 32 + ((first & 7) << 3) + (second >> 5) : object}`
}

/** Where the boxes within a picture's or a sound's description begin. */
const [picture, sound] = [78, 28]

function codecOf({ type, content }: Box): string {
  const config = (name: string, from: number) =>
    boxesIn(content, from).find((box) => box.type === name)?.content
  const [avc, hevc, esds] = [config('avcC', picture), config('hvcC', picture), config('esds', sound)]
  if (avc) return h264(type, avc)
  if (hevc) return h265(type, hevc)
  return esds ? aac(esds) : type
}

/** The codec of each track. None while the beginning of the file hasn't come in full. */
export function codecsOf(beginning: Uint8Array): string[] | undefined {
  const movie = inner(beginning, 'moov')
  return (
    movie &&
    boxesIn(movie)
      .filter(({ type }) => type === 'trak')
      .flatMap(({ content }) => {
        const table = inner(content, 'mdia', 'minf', 'stbl', 'stsd')
        return table ? boxesIn(table, 8).map(codecOf) : []
      })
  )
}
