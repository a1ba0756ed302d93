/*
 * Builds drawings of a building site as SVG text on a canvas of 800 by 600. Small helpers return
 * fragments, which the scenes join once when the module loads; later fragments paint over earlier
 * ones, so backgrounds come first. An address holds a scene and a number, and `photo` takes the
 * same two apart again, wraps the finished scene and adds a caption. The number alone decides
 * mirroring, place and age, so one scene serves for many photos.
 */
import { ago, timeText } from './time.ts'

/* Photos of the building site, drawn: 4:3, each scene in a few shapes. */

const sky = (light = '#dcecf8') =>
  `<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="#86b7e0" /><stop offset="1" stop-color="${light}" /></linearGradient></defs><rect width="800" height="600" fill="url(#s)" />`

/**
 * The wavy edge ends 4 above `top`, and the drop of 604 - top makes up for it, so the shape closes
 * exactly at the lower border: 466 ends at 462, and 138 more give 600.
 */
const ground = (top: number, colour = '#b79a72') =>
  `<path d="M0 ${top}q200-14 400 0t400-4v${604 - top}H0z" fill="${colour}" />`

/**
 * The index starts at 0 and the pieces are joined without a separator, so a result can stand
 * between elements or inside the data of one path, as in the crane's lattice.
 */
const repeat = (count: number, draw: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => draw(at)).join('')

/**
 * `x` is the left edge. Windows fill rows of four: number 5 is in column 1 of row 1, at x + 45 and
 * top + 54. The fourth column ends at x + 139, within the width of 150, so a narrower house needs
 * other steps.
 */
const building = (x: number, floors: number, colour: string) => {
  // The foot stays at 470 and floors of 44 grow upwards: 8 floors give a top of 118.
  const top = 470 - floors * 44
  return `<rect x="${x}" y="${top}" width="150" height="${floors * 44}" fill="${colour}" />
  ${repeat(floors * 4, (at) => `<rect x="${x + 10 + (at % 4) * 35}" y="${top + 10 + Math.floor(at / 4) * 44}" width="24" height="24" fill="#2c3e50" opacity=".5" />`)}
  <path d="M${x - 6} ${top}h162" stroke="#7d8894" stroke-width="8" />`
}

/**
 * `x` is the left side of the mast. The lattice goes on from the open path at its foot, switching
 * between x + 20 and x while it climbs by 28, from 442 to 78. The arms reach from x - 90 to x +
 * 250, so an `x` between 90 and 550 keeps them inside the picture.
 */
const crane = (x: number) => `<g stroke="#f0a01e" stroke-width="5" fill="none">
  <path d="M${x} 470V70M${x + 20} 470V70M${x} 470${repeat(14, (at) => `L${x + (at % 2 ? 0 : 20)} ${442 - at * 28}`)}" />
  <path d="M${x - 90} 80h340M${x - 90} 98h340M${x + 10} 30L${x + 250} 80M${x + 10} 30l-100 50M${x + 10} 30v50" /></g>
  <rect x="${x - 90}" y="98" width="44" height="30" fill="#6d7883" /><rect x="${x + 22}" y="98" width="24" height="28" fill="#e8eef3" stroke="#6d7883" stroke-width="3" />
  <path d="M${x + 180} 98v120" stroke="#2c3440" stroke-width="3" /><path d="M${x + 150} 230l30-14 30 14z" fill="#2c3440" /><rect x="${x + 140}" y="230" width="80" height="14" fill="#b0413c" />`

/**
 * The point given is the hip, not the feet: the legs reach 58 below it and the helmet 83 above. At
 * y = 520 the figure therefore stands on 578 and ends at 437.
 */
export const worker = (x: number, y: number, helmet = '#f5b916') =>
  `<g transform="translate(${x} ${y})"><path d="M-16 0v58h12V30h8v28h12V0z" fill="#3c4c5e" /><path d="M-20-48h40l-4 52h-32z" fill="#f26a1b" /><path d="M-19-30h38M-18-14h36" stroke="#f6f8c8" stroke-width="6" />
  <path d="M-20-46l-12 40M20-46l16 34" stroke="#3c4c5e" stroke-width="9" stroke-linecap="round" /><circle cy="-62" r="13" fill="#e3b48c" /><path d="M-19-64c0-12 8-19 19-19s19 7 19 19z" fill="${helmet}" /></g>`

/**
 * It is opaque and covers the whole canvas, so a scene has to put it before everything else.
 */
const wall =
  '<rect width="800" height="600" fill="#b9bdbf" /><path d="M0 150h800M0 330h800M0 510h800M260 0v600M560 0v600" stroke="#a5aaad" stroke-width="4" />'

/**
 * A key is also the first part of a file name, so it must not contain a hyphen, at which `photo`
 * splits. Some details hang on the index: in `crack` every fifth mark of the ruler is longer, and
 * in `box` index 5 alone is red. In `bare` the helmet's shape is filled dark brown to pass for
 * hair, and the red frame fits that head only at its present position and scale of 3.
 */
export const scenes = {
  /** The whole site with its crane. */
  site: `${sky()}${building(60, 8, '#d8c3a5')}${building(250, 6, '#c7ced6')}${building(560, 7, '#d9a98a')}${crane(440)}${ground(466)}
    <path d="M0 500h800" stroke="#3f7d57" stroke-width="34" /><path d="M0 500h800" stroke="#fff" stroke-width="4" stroke-dasharray="60 30" />${worker(640, 520)}${worker(700, 530, '#d9383a')}`,
  /** Reinforcement before the pour. */
  rebar: `<rect width="800" height="600" fill="#8b7355" /><g stroke="#5a3d2b" stroke-width="9">${repeat(15, (at) => `<path d="M${at * 58 - 20} 0L${at * 58 + 40} 600" />`)}</g>
    <g stroke="#7c5236" stroke-width="9">${repeat(12, (at) => `<path d="M0 ${at * 52 + 10}l800 24" />`)}</g>${repeat(9, (at) => `<rect x="${at * 91 + 10}" y="${((at * 137) % 480) + 40}" width="26" height="18" rx="4" fill="#c9ccce" />`)}`,
  /** Concrete comes from the pump. */
  pour: `${sky()}${ground(330, '#8f9499')}<path d="M0 330q200-14 400 0t400-4v60q-200 30-400 6T0 400z" fill="#a9aeb2" /><path d="M800 40L520 110 430 300" stroke="#d9383a" stroke-width="20" fill="none" stroke-linejoin="round" />
    <path d="M430 300q-8 40-30 70" stroke="#2c3440" stroke-width="22" fill="none" /><ellipse cx="392" cy="396" rx="90" ry="20" fill="#7c8287" />${worker(330, 390)}${worker(520, 400)}${worker(640, 380, '#2f74c9')}`,
  /** A scaffold in front of the facade. */
  scaffold: `${sky()}<rect x="120" y="60" width="560" height="460" fill="#cfc6b8" />${repeat(12, (at) => `<rect x="${165 + (at % 4) * 130}" y="${100 + Math.floor(at / 4) * 140}" width="80" height="80" fill="#53687c" />`)}
    <g stroke="#6d7883" stroke-width="8">${repeat(7, (at) => `<path d="M${100 + at * 100} 40v480" />`)}${repeat(4, (at) => `<path d="M90 ${90 + at * 140}h620" stroke="#f0a01e" />`)}</g>
    ${repeat(4, (at) => `<path d="M90 ${120 + at * 140}h620" stroke="#94703f" stroke-width="12" />`)}${ground(516)}${worker(360, 200)}`,
  /** A crack in a wall. */
  crack: `${wall}<path d="M210 0l26 90-40 70 60 96-22 84 70 90-16 100 34 70" stroke="#4d5356" stroke-width="7" fill="none" stroke-linejoin="round" /><path d="M256 256l70 40 30 60M234 340l-70 50" stroke="#5d6366" stroke-width="4" fill="none" />
    <rect x="440" y="380" width="300" height="46" fill="#f6d34a" />${repeat(15, (at) => `<path d="M${450 + at * 20} 380v${at % 5 ? 16 : 28}" stroke="#17202c" stroke-width="3" />`)}`,
  /** An opening in the floor without its rail. */
  edge: `<rect width="800" height="600" fill="#a8adb0" /><path d="M220 170h380l70 250H150z" fill="#252b33" /><path d="M220 170h380l8 28H212z" fill="#6c7276" />
    <path d="M80 110v150M80 150h90M80 200h76" stroke="#d9383a" stroke-width="12" /><path d="M700 90v170M700 140h-60" stroke="#d9383a" stroke-width="12" /><path d="M40 520h720" stroke="#f6d34a" stroke-width="26" /><path d="M40 520h720" stroke="#17202c" stroke-width="26" stroke-dasharray="30 30" />`,
  /** Steel and bricks, delivered. */
  materials: `${sky()}${ground(360)}${repeat(24, (at) => `<circle cx="${90 + (at % 8) * 42 + (Math.floor(at / 8) % 2) * 21}" cy="${470 - Math.floor(at / 8) * 36}" r="19" fill="#8d9aa5" stroke="#5b6670" stroke-width="6" />`)}
    ${repeat(30, (at) => `<rect x="${480 + (at % 5) * 52}" y="${460 - Math.floor(at / 5) * 30}" width="48" height="26" fill="${at % 3 ? '#b8593b' : '#a64c31'}" />`)}${worker(440, 500, '#2f74c9')}`,
  /** A lorry before the barrier. */
  gate: `${sky()}${ground(420, '#8f9499')}<path d="M60 180h90v260H60z" fill="#d8c3a5" /><path d="M76 210h58v60H76z" fill="#53687c" />
    <path d="M210 210h330v180H210z" fill="#2f74c9" /><path d="M540 250h110l50 70v90H540z" fill="#e9edf0" /><path d="M566 270h74l32 52H566z" fill="#53687c" />${[290, 440, 630].map((x) => `<circle cx="${x}" cy="416" r="36" fill="#252b33" /><circle cx="${x}" cy="416" r="14" fill="#aeb6bd" />`).join('')}
    <path d="M150 330h560" stroke="#fff" stroke-width="16" /><path d="M150 330h560" stroke="#d9383a" stroke-width="16" stroke-dasharray="40 40" />`,
  /** Somebody without a helmet. */
  bare: `${sky()}${building(80, 7, '#c7ced6')}${ground(440)}<g transform="translate(430 400) scale(3)">${worker(0, 0, '#4a3527')}</g>${worker(660, 470)}<path d="M372 150h116v150H372z" stroke="#d9383a" stroke-width="6" fill="none" />`,
  /** A distribution box, open. */
  box: `${wall}<rect x="250" y="90" width="300" height="400" fill="#f2c230" stroke="#a8821a" stroke-width="10" /><rect x="280" y="130" width="240" height="300" fill="#e8ecef" />
    ${repeat(8, (at) => `<rect x="${296 + (at % 4) * 54}" y="${160 + Math.floor(at / 4) * 120}" width="44" height="74" fill="#2c3440" /><rect x="${308 + (at % 4) * 54}" y="${180 + Math.floor(at / 4) * 120}" width="20" height="24" fill="${at === 5 ? '#d9383a' : '#f4f6f8'}" />`)}<path d="M400 440l-22 40h14l-8 34 32-46h-16l14-28z" fill="#17202c" />`,
}

/**
 * Taken from the keys, so a new scene can be used in `photoOf` at once and a misspelled one fails
 * the type check.
 */
export type Scene = keyof typeof scenes

/** The address of a photo. The number tells apart photos of one scene. */
export const photoOf = (scene: Scene, number = 1) => `/sample/photos/${scene}-${number}.svg`

/**
 * The caption picks by the remainder of the number, so number 1 gets the second place and number 6
 * the first.
 */
const places = ['1号楼', '2号楼', '3号楼', '地下室', '东侧围墙', '材料堆场']

/** A photo by its file name, with the mark that site cameras print into a corner. */
export function photo(name: string): string | undefined {
  // "crack-4.svg" gives "crack" and "4"; a name without a hyphen gets number 1, and whatever
  // follows a second hyphen is dropped.
  const [scene = '', number = '1'] = name.replace(/\.svg$/, '').split('-')
  // Only own keys count: a plain lookup would also find inherited names such as "toString". This
  // check is what makes the cast to `Scene` below true.
  if (!Object.hasOwn(scenes, scene)) return undefined
  // Text that is no number becomes NaN, and that, like 0, turns into 1.
  const at = Number(number) || 1
  // Days run from 0 to 8 and hours from 2 to 6, so number 4 asks for 4 days and 6 hours. The time
  // is worked out on each call, so the caption moves along with the present. The cut after 16
  // characters leaves out the seconds.
  const taken = timeText(ago({ days: at % 9, hours: 2 + (at % 5) })).slice(0, 16)
  // Even numbers are mirrored: the matrix turns x into 800 - x, so the scene stays within the
  // canvas. The caption stands outside that group, or its writing would be mirrored, too. Number 4
  // is thus mirrored and marked with the fifth place.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 600" width="1200" height="900">
  <g${at % 2 ? '' : ' transform="matrix(-1 0 0 1 800 0)"'}>${scenes[scene as Scene]}</g>
  <text x="24" y="552" font-size="26" font-family="sans-serif" fill="#fff" stroke="#000" stroke-opacity=".55" stroke-width="5" paint-order="stroke">云栖湾三期 ${places[at % places.length]}<tspan x="24" dy="32">${taken}</tspan></text>
</svg>`
}
