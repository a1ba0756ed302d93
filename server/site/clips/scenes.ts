import { scenes } from '../photos.ts'

/* What the sample videos show, drawn frame by frame: `part` runs from 0 to 1, and the end looks like the beginning. */

const wheel = (x: number, turn: number) =>
  `<g transform="translate(${x} 46) rotate(${turn})"><circle r="17" fill="#252b33" /><path d="M-9 0H9M0-9V9" stroke="#aeb6bd" stroke-width="5" /></g>`

const mixer = (x: number) => `<g transform="translate(${x} 452)">
  <path d="M0 30h190v14H0zM140-22h38l18 30v36h-56z" fill="#2f74c9" /><path d="M152-14h22l12 22h-34z" fill="#dcecf8" />
  <g transform="rotate(-9 66 4)"><ellipse cx="66" cy="4" rx="66" ry="30" fill="#e9edf0" /><path d="M${30 + (x % 36)}-20l20 46" stroke="#d9383a" stroke-width="9" /></g>
  ${[28, 66, 164].map((at) => wheel(at, x * 3)).join('')}</g>`

const hoist = (part: number) => {
  const up = 210 + Math.cos(part * 2 * Math.PI) * 160
  return `<path d="M232 118v352" stroke="#6d7883" stroke-width="6" /><rect x="214" y="${up}" width="36" height="44" rx="3" fill="#f0a01e" stroke="#6d7883" stroke-width="3" />`
}

export const clips: Record<string, (part: number) => string> = {
  /** The site by day: the hoist goes up and down, a mixer drives past. */
  site: (part) => scenes.site + hoist(part) + mixer(part * 1040 - 220),
}
