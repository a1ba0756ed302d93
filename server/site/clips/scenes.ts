/*
 * Draws the moving pictures of the sample videos and cameras as SVG markup. A scene is a function
 * of `part` alone: it takes a still backdrop, mostly from photos.ts, and lays figures over it
 * whose places are computed from `part`. Nothing is remembered between frames, so they can be
 * drawn in any order. The helpers for mixer, hoist and walkers are shared by several scenes, and
 * the keys of `views` are the names that cameras.ts may use.
 */
import { scenes, worker } from '../photos.ts'

/* What the sample videos show, drawn frame by frame: `part` runs from 0 to 1, and the end looks like the beginning. */
type Draw = (part: number) => string

/**
 * `turn` is in degrees. The wheel is moved first and then rotated, so it spins about its own
 * centre.
 */
const wheel = (x: number, turn: number) =>
  `<g transform="translate(${x} 46) rotate(${turn})"><circle r="17" fill="#252b33" /><path d="M-9 0H9M0-9V9" stroke="#aeb6bd" stroke-width="5" /></g>`

/**
 * Wheels and drum stripe depend on `x` alone, so they move just when the truck does. At three
 * degrees a unit, 120 units are one full turn, and a falling `x` turns the wheels backwards.
 */
const mixer = (x: number) => `<g transform="translate(${x} 452)">
  <path d="M0 30h190v14H0zM140-22h38l18 30v36h-56z" fill="#2f74c9" /><path d="M152-14h22l12 22h-34z" fill="#dcecf8" />
  <g transform="rotate(-9 66 4)"><ellipse cx="66" cy="4" rx="66" ry="30" fill="#e9edf0" /><path d="M${30 + (x % 36)}-20l20 46" stroke="#d9383a" stroke-width="9" /></g>
  ${[28, 66, 164].map((at) => wheel(at, x * 3)).join('')}</g>`

/**
 * Swings between -1 and 1 and is 0 at the start. With a whole number of `times` it ends where it
 * began, which closes the loop; a fraction would make the picture jump.
 */
const wave = (part: number, times = 1) => Math.sin(part * times * 2 * Math.PI)

const hoist = (part: number) => {
  // Runs from 370 at the start to 50 halfway and back to 370. As y grows downwards, the hoist
  // begins at the bottom.
  const up = 210 + Math.cos(part * 2 * Math.PI) * 160
  return `<path d="M232 118v352" stroke="#6d7883" stroke-width="6" /><rect x="214" y="${up}" width="36" height="44" rx="3" fill="#f0a01e" stroke="#6d7883" stroke-width="3" />`
}

/** Walks to and fro, with a nod at each step. */
const walker = (part: number, from: number, to: number, y: number, helmet?: string) =>
  worker((from + to) / 2 - ((from - to) / 2) * wave(part), y - Math.abs(wave(part, 12)) * 5, helmet)

/**
 * The mixer goes from -220 to 820. It is just under 200 wide, so at both ends it is outside a
 * picture 800 wide and its jump back to the start is not seen.
 */
const site: Draw = (part) => scenes.site + hoist(part) + mixer(part * 1040 - 220)

/** Files to download. */
export const clips: Record<string, Draw> = {
  /** The site by day: the hoist goes up and down, a mixer drives past. */
  site,
}

/** What cameras see, without an end. */
export const views = {
  site,
  // The second walker is 0.4 of a round ahead and has its ends swapped, so the two do not move in
  // step. `part` may pass 1 here because the wave repeats.
  scaffold: (part) =>
    scenes.scaffold + walker(part, 150, 620, 340, '#d9383a') + walker(part + 0.4, 600, 240, 480),
  rebar: (part) => scenes.rebar + walker(part, 120, 560, 250) + walker(part + 0.3, 700, 380, 430, '#2f74c9'),
  pour: (part) => scenes.pour + mixer(part * 1040 - 220),
  // The same stretch in the other direction, from 820 to -220, again with both ends out of sight.
  materials: (part) => scenes.materials + mixer(820 - part * 1040) + walker(part, 60, 420, 500, '#d9383a'),
  edge: (part) => scenes.edge + walker(part, 100, 690, 470),
  // The lamp changes colour with the sign of the wave: twelve times in a round it is green for one
  // half and dark yellow for the other.
  box: (part) =>
    `${scenes.box}${walker(part, 90, 200, 430)}<circle cx="400" cy="112" r="9" fill="${wave(part, 12) > 0 ? '#2fbf71' : '#8a6d1a'}" />`,
  /** Straight down from the trolley of a crane. */
  hook: (
    part,
  ) => `<rect width="800" height="600" fill="#b79a72" /><path d="M0 170h800M560 0v600" stroke="#8f9499" stroke-width="70" />
    <g fill="#94703f"><path d="M90 330h180v60H90zM90 400h180v60H90z" /></g>
    <g transform="translate(${400 + wave(part) * 90} ${300 + wave(part + 0.25) * 30}) rotate(${wave(part) * 14})">
    <path d="M-110-34h220v68h-220z" fill="#5b6670" /><path d="M-110-18h220M-110 0h220M-110 18h220" stroke="#8d9aa5" stroke-width="7" />
    <path d="M-90 0L0-8 90 0" stroke="#2c3440" stroke-width="6" fill="none" /><circle cy="-6" r="20" fill="#f0a01e" /></g>
    <circle cx="680" cy="400" r="12" fill="#f5b916" /><circle cx="${640 + wave(part) * 60}" cy="450" r="12" fill="#d9383a" />`,
  /** Out of the window of a crane's cab. */
  cab: (part) => `<g transform="translate(${wave(part) * 60 - 60} -40) scale(1.15)">${scenes.site}</g>
    <path d="M0 0h800v600H0zM70 110v330h660V110z" fill="#39424d" fill-rule="evenodd" /><path d="M396 100v350" stroke="#39424d" stroke-width="16" />
    <g transform="translate(250 530) rotate(${wave(part) * 16})"><path d="M0 0v-90" stroke="#17202c" stroke-width="14" /><circle cy="-96" r="18" fill="#d9383a" /></g>
    <g transform="translate(560 530) rotate(${wave(part, 2) * 9})"><path d="M0 0v-90" stroke="#17202c" stroke-width="14" /><circle cy="-96" r="18" fill="#17202c" /></g>`,
  /** In the car of a lift. */
  lift: (
    part,
  ) => `<rect width="800" height="600" fill="#7d8894" /><path d="M250 90h300v360H250z" fill="#dcecf8" />
    <path d="M250 ${90 + ((part * 12) % 1) * 360}h300" stroke="#94703f" stroke-width="18" /><g stroke="#5b6670" stroke-width="6">${[250, 310, 370, 430, 490, 550].map((x) => `<path d="M${x} 90v360" />`).join('')}</g>
    <path d="M0 600L250 450h300l250 150z" fill="#5b6670" />${worker(180 + wave(part) * 8, 430)}${worker(640 + wave(part, 2) * 8, 420, '#2f74c9')}`,
} satisfies Record<string, Draw>

/**
 * Works because `satisfies` checks the scenes without widening their type. Declared as a plain
 * record, the keys would be any string, and a misspelt view in cameras.ts would pass the type
 * check.
 */
export type View = keyof typeof views
