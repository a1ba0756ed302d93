/* Outside services that read cards and compare faces. */
export { faceMatch } from './face'
export { readBack, readFront, type CardBack, type CardFront } from './idCard'
export { readLicence, type Licence } from './licence'
