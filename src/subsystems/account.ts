import { completeLogin } from '@/session'
import { subsystem } from '@/start'

/** On a building site a reply gets lost: what the login lacks is fetched when the app comes to the front again. */
export default subsystem({ front: completeLogin })
