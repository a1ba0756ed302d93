import dayjs from 'dayjs'

/** A vehicle that comes to the site. No authority gives out plates that begin like these. */
export interface Vehicle {
  plate: string
  type: string
  /** How many times it comes on a working day. */
  tours: number
}

const types: [type: string, tours: number, numbers: string][] = [
  ['搅拌车', 4, '10K24 10K25 10K31'],
  ['渣土车', 3, '20T07 20T11'],
  ['货车', 1.4, '30H02 30H19 30H40'],
  ['小型客车', 1, '40X66 40X81 40X93'],
]
export const vehicles: Vehicle[] = types.flatMap(([type, tours, numbers]) =>
  numbers.split(' ').map((number) => ({ plate: `示A·${number}`, type, tours })),
)

export interface VehiclePassage {
  vehicle: Vehicle
  time: number
  inOrOut: 'IN' | 'OUT'
}

const luck = (seed: number) => {
  const wave = Math.sin(seed * 12.9898) * 43758.5453
  return wave - Math.floor(wave)
}

/** A vehicle's day: each tour comes at some time between seven and five, and leaves within the hour. */
function passagesOn(day: dayjs.Dayjs): VehiclePassage[] {
  const seed = day.diff('2026-01-01', 'days')
  if (day.day() === 0) return []
  return vehicles.flatMap((vehicle, number) =>
    Array.from({ length: Math.round(vehicle.tours * (0.5 + luck(seed * 31 + number))) }, (_, tour) => {
      const hour = 7 + luck(seed * 97 + number * 13 + tour) * 10
      const pass = (inOrOut: 'IN' | 'OUT', at: number) => ({
        vehicle,
        inOrOut,
        time: day.add(Math.round(at * 3600), 'seconds').valueOf(),
      })
      return [pass('IN', hour), pass('OUT', hour + 0.3 + luck(seed + number + tour) * 0.6)]
    }).flat(),
  )
}

/** The passages of a range, the newest first; the gates remember a month. Through the day, more come. */
export function vehiclePassages(from: number, to: number): VehiclePassage[] {
  const latest = Math.min(to, Date.now())
  const earliest = Math.max(from, dayjs().subtract(30, 'days').startOf('day').valueOf())
  const found: VehiclePassage[] = []
  for (let day = dayjs(earliest).startOf('day'); day.valueOf() <= latest; day = day.add(1, 'day'))
    found.push(...passagesOn(day))
  return found
    .filter(({ time }) => time >= earliest && time <= latest)
    .sort((one, other) => other.time - one.time)
}
