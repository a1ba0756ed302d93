/*
 * What the phone can do beyond showing pages. Every service is a function here and has its browser's way in a file
 * beside; a phone package replaces those files, and no page notices. Failures reject with a sentence for people.
 */
export { appVersion, installUpdate } from './app'
export { liveCamera, type Facing, type LiveCamera } from './camera'
export { openDocument, saveToAlbum } from './documents'
export {
  clearNotices,
  notify,
  noticeTapped,
  offerNotices,
  pushArrived,
  pushClientId,
  receivePush,
  type Notice,
} from './notices'
export { scanCode, viewPictures, viewVideo, type ViewedPicture } from './overlays'
export { openPermissionSettings, permissionAnswered, permissionAsked, requestPermission } from './permissions'
export type { PermissionAnswer } from './permissions'
export { copyText, dial, isIos, lockOrientation, openAddress, setBadge, vibrate } from './phone'
export {
  chooseFiles,
  choosePictures,
  chooseVideo,
  lighten,
  type ChosenFile,
  type PictureChoice,
} from './pick'
export { position, type Position } from './position'
export { share, type Shared } from './share'
export { pictureSides, type Sides } from './shrink'
export { pictureOf } from './viewPicture'
