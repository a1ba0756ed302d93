/*
 * Makes sliding puzzles, checks their answers and keeps count of what a solved one may be used
 * for. `newChallenge` draws a scene with a marked gap and the piece that fits it, and remembers
 * the gap under a token. `solves` takes the piece's position, encrypted with the key of that
 * challenge, and stores a proof if it is close enough. `takeProof` then uses up that proof, once
 * for each purpose. The two maps carry the state between these calls.
 */
import { createCipheriv, createDecipheriv, randomBytes, randomInt, randomUUID } from 'node:crypto'

const width = 310
const height = 155
/** The piece is a strip as high as the picture. */
const strip = 47

/** Where a challenge's gap is, under the key that only its reply carried. */
const challenges = new Map<string, { gap: number; key: string }>()

/** What a passed captcha is still good for: one SMS code and one login. */
const proofs = new Map<string, Set<'sms' | 'login'>>()

const picture = (viewBox: string, size: number, content: string) =>
  `data:image/svg+xml;base64,${Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${height}" viewBox="${viewBox}">${content}</svg>`,
  ).toString('base64')}`

function tower(x: number, floors: number, colour: string): string {
  // Towers stand on the ground line at 128 and grow upwards by 14 a floor: three floors put the
  // top at 86.
  const top = 128 - floors * 14
  // Three windows a floor: the remainder gives the column and the quotient the floor, so window 4
  // is the second one on the second floor from the top.
  const windows = Array.from(
    { length: floors * 3 },
    (_, at) =>
      `<rect x="${x + 5 + (at % 3) * 13}" y="${top + 4 + Math.floor(at / 3) * 14}" width="8" height="7" fill="#fff" opacity=".55"/>`,
  )
  return `<rect x="${x}" y="${top}" width="44" height="${floors * 14}" fill="${colour}"/>${windows.join('')}`
}

function crane(x: number): string {
  // Zigzags between the two posts of the mast, 10 higher each time, and ends at 28, where the jib
  // crosses.
  const braces = Array.from({ length: 11 }, (_, at) => `L${x + (at % 2 ? 6 : 0)} ${128 - at * 10}`).join('')
  return `<g fill="none" stroke="#f2a51c" stroke-width="2"><path d="M${x} 128V28M${x + 6} 128V28M${x} 128${braces}"/>
    <path d="M${x - 28} 28H${x + 84}M${x - 28} 34H${x + 84}M${x + 3} 14L${x + 84} 28M${x + 3} 14L${x - 28} 28M${x + 3} 14V28"/>
    <path d="M${x + 62} 34V70" stroke="#38424f" stroke-width="1"/></g>
    <rect x="${x - 28}" y="34" width="12" height="9" fill="#75808f"/><rect x="${x + 54}" y="70" width="16" height="6" fill="#c8492f"/>`
}

/** A building site, another one each time. */
function scene(): string {
  const hue = randomInt(190, 225)
  const colours = ['#d9825b', '#5b8fb9', '#7a9e7e', '#c2a25a', '#8d7fb0'].sort(() => Math.random() - 0.5)
  // The upper bound of `randomInt` is excluded, so a tower shifts by at most 15. With a width of
  // 44 it ends by 59, before the next one can begin at 62, and the last ends by 307 within the
  // picture's 310.
  const towers = colours.map((colour, at) => tower(at * 62 + randomInt(0, 16), randomInt(2, 7), colour))
  return `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="hsl(${hue} 70% 66%)"/><stop offset="1" stop-color="hsl(${hue} 60% 90%)"/></linearGradient></defs>
    <rect width="${width}" height="${height}" fill="url(#sky)"/>
    <circle cx="${randomInt(30, 280)}" cy="${randomInt(20, 40)}" r="13" fill="#fff3c4"/>
    <path d="M0 128V${randomInt(70, 100)}Q80 ${randomInt(50, 80)} 160 100T310 ${randomInt(70, 100)}V128Z" fill="hsl(${hue - 60} 25% 62%)"/>
    ${towers.join('')}${crane(randomInt(60, 200))}
    <rect y="128" width="${width}" height="27" fill="#b99d74"/><path d="M0 134H310" stroke="#8a7350" stroke-dasharray="16 9" stroke-width="3"/>`
}

/** The outline of the piece, with a knob above and one to the right. */
const outline = (x: number, y: number) => `M${x + 3} ${y}h11a6 6 0 1 1 10 0h11v11a6 6 0 1 1 0 10v14h-32z`

export function newChallenge() {
  const token = randomUUID()
  // Eight bytes as hex make 16 characters, and the characters themselves are used as the 16 byte
  // key that AES-128 requires.
  const key = randomBytes(8).toString('hex')
  // Between 90 and 256, so the strip of 47 ends at 303 at the latest and stays inside the picture.
  const gap = randomInt(90, width - strip - 6)
  // Drawn once for both images: each call gives another scene, and the piece would not match its
  // surroundings.
  const drawn = scene()
  // The outline is about 44 wide with its right knob and so fits into the strip. Its height
  // varies, but the strip is as high as the picture, so only the horizontal position has to be
  // found.
  const piece = outline(gap, randomInt(54, 100))
  challenges.set(token, { gap, key })
  return {
    token,
    secretKey: key,
    originalImageBase64: picture(
      `0 0 ${width} ${height}`,
      width,
      `${drawn}<path d="${piece}" fill="#10203a" fill-opacity=".45" stroke="#fff" stroke-width="2"/>`,
    ),
    jigsawImageBase64: picture(
      `${gap} 0 ${strip} ${height}`,
      strip,
      `<clipPath id="piece"><path d="${piece}"/></clipPath><g clip-path="url(#piece)">${drawn}</g><path d="${piece}" fill="none" stroke="#ffe27a" stroke-width="2"/>`,
    ),
  }
}

function decrypt(text: string, key: string): string {
  // ECB takes no initialisation vector, hence null. A wrong key or damaged text usually makes
  // `final` throw, which `solves` catches.
  const cipher = createDecipheriv('aes-128-ecb', key, null)
  return cipher.update(text, 'base64', 'utf8') + cipher.final('utf8')
}

function encrypt(text: string, key: string): string {
  const cipher = createCipheriv('aes-128-ecb', key, null)
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

/** A challenge can be answered once. */
export function solves(token: string, pointJson: string): boolean {
  const challenge = challenges.get(token)
  // Removed before the check, so a wrong answer uses up the challenge as well.
  challenges.delete(token)
  if (!challenge) return false
  try {
    const point = decrypt(pointJson, challenge.key)
    const { x } = JSON.parse(point) as { x: number }
    // Written as a negation so that NaN is refused: if `x` is missing the difference is NaN, and a
    // plain "greater than 5" would let it pass. A gap of 120 accepts 115 to 125.
    if (!(Math.abs(x - challenge.gap) <= 5)) return false
    // The proof is made from the decrypted text exactly as it came, not from the parsed point,
    // because other spacing or number formatting would give another proof.
    proofs.set(encrypt(`${token}---${point}`, challenge.key), new Set(['sms', 'login']))
    return true
  } catch {
    return false
  }
}

/**
 * `delete` returns true only if the purpose was still there, so asking and using up are one step.
 * A second try and an unknown proof both give false, and using one purpose leaves the other.
 */
export const takeProof = (proof: string, purpose: 'sms' | 'login') =>
  proofs.get(proof)?.delete(purpose) ?? false
