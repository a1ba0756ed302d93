/* How wide and high pictures and videos are, read from where their formats say it. */

const jpegSides = (bytes: Buffer) => {
  for (let at = 2; at + 9 < bytes.length; at += 2 + bytes.readUInt16BE(at + 2)) {
    const mark = bytes.readUInt16BE(at)
    if (mark >= 0xffc0 && mark <= 0xffc3)
      return { height: bytes.readUInt16BE(at + 5), width: bytes.readUInt16BE(at + 7) }
  }
  return undefined
}

/** The header of each track ends with its sides; that of a sound has none. */
const videoSides = (bytes: Buffer) => {
  for (let at = bytes.indexOf('tkhd'); at > 4; at = bytes.indexOf('tkhd', at + 4)) {
    const end = at - 4 + bytes.readUInt32BE(at - 4)
    const [width, height] = [bytes.readUInt16BE(end - 8), bytes.readUInt16BE(end - 4)]
    if (width && height) return { width, height }
  }
  return undefined
}

export function sidesOf(bytes: Buffer): { width: number; height: number } | undefined {
  const start = bytes.toString('hex', 0, 4)
  if (start === '89504e47') return { width: bytes.readUInt32BE(16), height: bytes.readUInt32BE(20) }
  return start.startsWith('ffd8') ? jpegSides(bytes) : videoSides(bytes)
}
