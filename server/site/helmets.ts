import { devicesOf, type Device } from './devices.ts'
import { membersOf, office, type Membership } from './memberships.ts'
import { projectOf } from './projects.ts'

/** Who wears a helmet: the workers who came first took one. */
export function wearerOf(helmet: Device): Membership | undefined {
  const place = devicesOf(helmet.projectId, 'SmartHelmet').indexOf(helmet)
  return membersOf(helmet.projectId).filter(({ trade }) => trade !== office)[place]
}

/** Where a helmet is: its wearer walks around a building, each around another. One who is offline stands still. */
export function placeOf({ id, projectId, online }: Device, at = Date.now()) {
  const project = projectOf(projectId)
  const turn = (online ? at / 90_000 : 0) + Number(id)
  const far = 0.0004 + (Number(id) % 5) * 0.00012
  return {
    latitude: Number(((project?.latitude ?? 0) + Math.sin(turn) * far).toFixed(6)),
    longitude: Number(((project?.longitude ?? 0) + Math.cos(turn) * far).toFixed(6)),
  }
}
