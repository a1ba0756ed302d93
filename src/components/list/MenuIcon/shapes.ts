/** A picture's colour, and its lines on a ground of 24 by 24. */
type Shape = [tone: 'blue' | 'green' | 'amber' | 'violet' | 'red', lines: string]

/**
 * A ring of radius 9 round the middle, from 3 to 21. It takes two half arcs, because an SVG arc
 * that ends where it starts draws nothing. Like the other shared pieces it is put in front of
 * further lines, which have to begin with an absolute M to be independent of where the piece ends.
 */
const circle = 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18z'
/**
 * Four open corners at 4 and 20, with legs of 4. The middle stays free for what a shape adds, such
 * as the ring of `vision` or the single line of `saom`.
 */
const frame = 'M4 8V4h4M16 4h4v4M20 16v4h-4M8 20H4v-4'
/**
 * Starts at the top, runs down the right side to the point at 12, 21 and up the left one; the z
 * draws the last edge.
 */
const shield = 'M12 3l8 3v6c0 5-3.5 7.8-8 9-4.5-1.2-8-4-8-9V6z'
/**
 * A sheet from 4 to 20 with its head above 10.5. A mark belongs below that line, as the stroke of
 * `leave` at 15.5 does.
 */
const calendar = 'M4 5h16v15H4zM8 3v4M16 3v4M4 10.5h16'
/**
 * Stands left of the middle, with its head round 10, 8, so that there is room at the upper right
 * for a sign like the plus of `join`.
 */
const person = 'M10 4a4 4 0 1 0 0 8 4 4 0 0 0 0-8zM3 20c.5-4 3-5.5 7-5.5s6.5 1.5 7 5.5'

/** The site modules and the kinds of approval, by the names that the servers give their pictures. */
const shapes: Record<string, Shape> = {
  tower: ['blue', 'M8 21V3.5M3 8h18M8 3.5 20 8M8 3.5 4 8M17 8v5M14.5 13h5v4h-5zM4.5 21h7'],
  lift: ['blue', 'M5 3v18M19 3v18M8.5 10h7v8h-7zM12 10V4M9.5 6.5 12 4l2.5 2.5M3 21h18'],
  unloading: ['blue', 'M5 3v18M5 17h16v-3M5 4.5 20.5 14M9 12h5v5H9z'],
  edge: ['blue', 'M3 8h18M3 14h18M6 5v15M12 5v15M18 5v15'],
  smoke: ['red', 'M4 4h16l-2.5 5h-11zM8 13c2 1.5-1 3.5 1 6M12 13c2 1.5-1 3.5 1 6M16 13c2 1.5-1 3.5 1 6'],
  dust: ['green', 'M3 9h10a3 3 0 1 0-3-3M3 13.5h14a3 3 0 1 1-3 3M3 18h6'],
  fog: ['green', 'M3 9l9-2v8l-9-2zM7 14v6M4 20h6M15.5 8.5 21 6M16 11h5.5M15.5 13.5 21 16'],
  curing: [
    'green',
    'M10 14.5V5a2.5 2.5 0 0 0-5 0v9.5a4 4 0 1 0 5 0zM17 7c2 2.8 3 4.3 3 6a3 3 0 0 1-6 0c0-1.7 1-3.2 3-6z',
  ],
  water: ['blue', 'M12 3c4 5 6.5 8 6.5 11.5a6.5 6.5 0 0 1-13 0C5.5 11 8 8 12 3zM9 14.5a3 3 0 0 0 3 3'],
  power: ['amber', 'M13.5 3 5 14h6l-.5 7L19 10h-6z'],
  todo: ['amber', 'M8 5H5v16h14V5h-3M8 3h8v4H8zM8.5 14l2.5 2.5 4.5-5'],
  alarm: ['red', 'M6 17v-5a6 6 0 0 1 12 0v5M3.5 20.5h17M4 17h16M12 3V1.5M4 5.5l1.2 1.2M20 5.5l-1.2 1.2'],
  camera: ['violet', 'M4 8.5 17 5l2 7-13 3.5zM10 14.5v4H3M3 15v6M19.5 6.5 21 6'],
  playback: ['violet', 'M3 4.5h18v13H3zM10 8v6l5-3zM8 21h8'],
  trace: ['violet', 'M12 7.5a4.5 4.5 0 1 0 0 9 4.5 4.5 0 0 0 0-9zM12 2v5M12 17v5M2 12h5M17 12h5'],
  gate: ['violet', 'M4 17.5V12l2-6h12l2 6v5.5zM4 12h16M7 17.5V20M17 17.5V20M7.5 15H9M15 15h1.5'],
  vision: ['violet', `${frame}M12 8.5a3.5 3.5 0 1 0 0 7 3.5 3.5 0 0 0 0-7z`],
  helmet: ['amber', 'M4.5 15.5a7.5 7.5 0 0 1 15 0M2.5 15.5h19V19h-19zM10 12V5h4v7'],
  realname: [
    'green',
    'M3 5h18v14H3zM9 8.5a2 2 0 1 0 0 4 2 2 0 0 0 0-4zM5.8 16c.8-1.8 5.6-1.8 6.4 0M15 10h3M15 14h3',
  ],
  face: ['green', `${frame}M9 9.5V11M15 9.5V11M8.5 14.5c1.8 2 5.2 2 7 0`],
  training: ['green', 'M2 9l10-5 10 5-10 5zM6 11.5V17c3 2.5 9 2.5 12 0v-5.5M22 9v6'],
  entry: ['green', 'M13 3.5h6v17h-6M3 12h11M10.5 8.5 14 12l-3.5 3.5'],
  join: ['green', `${person}M19 6v6M16 9h6`],
  permission: ['green', 'M7.5 8a4 4 0 1 0 0 8 4 4 0 0 0 0-8zM11.5 12H21v4M17 12v3'],
  quality: ['amber', 'M10.5 3.5a7 7 0 1 0 0 14 7 7 0 0 0 0-14zM15.5 15.5 21 21M7.5 10.5l2 2 4-4'],
  safety: ['amber', `${shield}M8.5 12l2.5 2.5 4.5-5`],
  snapshot: ['amber', 'M3 7h4l2-3h6l2 3h4v13H3zM12 9.5a3.5 3.5 0 1 0 0 7 3.5 3.5 0 0 0 0-7z'],
  diary: ['amber', 'M5 3h14v18H5zM9 3v18M12.5 8H16M12.5 12H16'],
  assistant: ['violet', 'M5 9h14v11H5zM12 9V4.5M9 13v2M15 13v2M12 3v.5M2 13v3M22 13v3'],
  chats: ['violet', 'M4 4h16v12h-8l-4.5 4v-4H4zM8 8.5h8M8 12h5'],
  schedule: ['violet', `${circle}M12 7.5V12l3.5 2`],
  recruit: ['blue', 'M3 9.5v5h3l9 4.5V5L6 9.5zM7 14.5V20h3v-4M18.5 9.5c1.5 1.5 1.5 3.5 0 5'],
  jobs: ['blue', 'M3 8h18v12H3zM9 8V4.5h6V8M3 13h18M12 12v2.5'],
  traffic: ['blue', 'M6 3h8l5 5v13H6zM9.5 12h6v5.5h-6z'],
  record: ['green', `${circle}M12 7v5H8M7 17.5`],

  tz: ['amber', 'M5 3.5h14v17H5zM8.5 8h7M8.5 12h7M8.5 16h4'],
  pinglun: ['green', 'M4 4.5h16v12h-8l-4.5 4v-4H4zM8.5 9h7M8.5 12.5h4'],
  circle: [
    'violet',
    'M9 4.5a3.5 3.5 0 1 0 0 7 3.5 3.5 0 0 0 0-7zM2.5 19.5c.5-4 3-5.5 6.5-5.5s6 1.5 6.5 5.5M15.5 5a3.3 3.3 0 0 1 0 6.2M18 14.5c2 .6 3.2 2.2 3.5 5',
  ],
  saom: ['blue', `${frame}M4 12h16`],
  kf: ['amber', 'M4 15v-3a8 8 0 0 1 16 0v3M4 13h3.5v5.5H4zM16.5 13H20v5.5h-3.5zM18.5 18.5c0 2-2.5 2.5-5 2.5'],
  sz: [
    'blue',
    'M3 8h10M19 8h2M16 5a3 3 0 1 0 0 6 3 3 0 0 0 0-6zM21 16H11M5 16H3M8 13a3 3 0 1 0 0 6 3 3 0 0 0 0-6z',
  ],
  wod: ['blue', 'M4 20.5V9l8-5.5L20 9v11.5zM9.5 20.5V14h5v6.5'],
  tuichu: ['green', 'M4 8h16v12H4zM9 8V4.5h6V8M4 13h16M12 12v2.5'],

  sent: ['blue', 'M21 3 3 10.5l7 3.5 3.5 7zM10 14l5-5'],
  read: ['green', `${circle}M12 7v5l3 2`],
  update: ['blue', 'M4 20h4L19.5 8.5l-4-4L4 16zM13 7l4 4'],
  delete: ['red', 'M4 7h16M9 7V4h6v3M6 7l1 13.5h10L18 7M10 11v6M14 11v6'],
  approve: ['violet', 'M6 3h8l5 5v13H6zM9.5 14l2 2 4-4.5'],
  leave: ['green', `${calendar}M9 15.5h6`],
  trip: ['blue', 'M4 8h16v12H4zM9 8V4h6v4M9 12v4M15 12v4'],
  overtime: ['violet', 'M20 14.5A8.5 8.5 0 1 1 9.5 4 7 7 0 0 0 20 14.5z'],
  expense: ['amber', `${circle}M8.5 7.5 12 12l3.5-4.5M12 12v5M9 13.5h6`],
  material: ['blue', 'M3.5 7.5 12 3l8.5 4.5v9L12 21l-8.5-4.5zM3.5 7.5 12 12l8.5-4.5M12 12v9'],
  seal: [
    'red',
    'M12 3a3 3 0 0 0-2 5.2V12H7a3 3 0 0 0-3 3v1.5h16V15a3 3 0 0 0-3-3h-3V8.2A3 3 0 0 0 12 3zM4 20.5h16',
  ],
}

/** What stands for a page whose entry has a picture that only the server knows. The first beginning of its path counts. */
const pages: [start: string, shape: string][] = [
  ['staging/tower', 'tower'],
  ['staging/lift', 'lift'],
  ['staging/Unloading', 'unloading'],
  ['staging/Edgeprotection', 'edge'],
  ['staging/smart', 'smoke'],
  ['staging/noise', 'dust'],
  ['staging/Fot', 'fog'],
  ['staging/Standard', 'curing'],
  ['staging/water', 'water'],
  ['staging/Elec', 'power'],
  ['PendingTasks/alarmRecord', 'alarm'],
  ['PendingTasks', 'todo'],
  ['staging/videMonitoring/playBack', 'playback'],
  ['staging/videMonitoring', 'camera'],
  ['staging/trace', 'trace'],
  ['staging/vehicle', 'gate'],
  ['staging/AI', 'vision'],
  ['staging/Safety', 'helmet'],
  ['staging/realname', 'realname'],
  ['staging/face', 'face'],
  ['staging/training', 'training'],
  ['staging/addProject', 'join'],
  ['staging/authority', 'permission'],
  ['staging/scheduledTask', 'schedule'],
  ['circle/install/IncreaseEnterprise', 'entry'],
  ['circle/message', 'chats'],
  ['applications/quality', 'quality'],
  ['applications/secure', 'safety'],
  ['applications/Randomclap', 'snapshot'],
  ['apply', 'diary'],
  ['plan/noticeBoard', 'tz'],
  ['aiChat', 'assistant'],
  ['ai/', 'chats'],
  ['recruit/MyWork', 'jobs'],
  ['recruit/collectWork', 'jobs'],
  ['recruit', 'recruit'],
  ['internetTraffic', 'traffic'],
  ['/pages_examine', 'approve'],
]

/**
 * Four squares of 6, for whatever neither its name nor its page makes known.
 */
const unknown: Shape = ['blue', 'M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h6v6h-6z']

/**
 * What readIcon hands back. `tone` and `lines` are set in every result, so there is something to
 * draw even where `file` names a picture too. `color` is only set when the name brought one.
 */
interface Icon {
  tone: string
  lines: string
  color?: string
  /** A picture that an operator may have added, where nothing is drawn for the module. */
  file?: string
}

/**
 * Reads what a server calls a picture: a module's file ("tower.png"), or the class and the colour of an approval
 * ("wk wk-leave,#0e8043"). `page` is what a module opens.
 */
export function readIcon(name = '', page?: string): Icon {
  // Without a comma `color` stays undefined. Only the first two parts are read, so a colour must
  // not hold a comma itself, and it is handed on exactly as it came.
  const [classes = '', color] = name.split(',')
  // The pattern is greedy and takes off everything up to the last "wk-": "wk wk-leave" gives
  // "leave". A file name without it passes unchanged and loses what follows its first dot, so
  // "tower.png" gives "tower".
  const stem = classes.replace(/^.*wk-/, '').split('.')[0] ?? ''
  // The name wins over the page. Object.hasOwn keeps a name such as "constructor" from being found
  // on the prototype. The pages are tried from the top, so a longer beginning has to stand before
  // a shorter one that it contains: 'PendingTasks/alarmRecord' before 'PendingTasks'. Only a
  // leading "/pages/" is taken off, which is why '/pages_examine' is listed with its slash.
  // "tadiao.png" with "/pages/staging/tower/index" finds no name, then matches 'staging/tower' and
  // becomes "tower". Without a page nothing matches.
  const known = Object.hasOwn(shapes, stem)
    ? stem
    : pages.find(([start]) => page?.replace(/^\/pages\//, '').startsWith(start))?.[1]
  // A name in `pages` that `shapes` lacks would come out as the four squares too, and without a
  // file, because `known` is set then.
  const [tone, lines] = shapes[known ?? ''] ?? unknown
  // Only a module has a page, so an approval with an unknown class gets no file. The stem is
  // encoded to stay one segment of the path, even with a slash or a question mark in it. The
  // ending that the server gave is dropped: the file is an svg whatever the name said.
  const file = !known && page && stem ? `/static/img/staging/${encodeURIComponent(stem)}.svg` : undefined
  return { tone, lines, color, file }
}
