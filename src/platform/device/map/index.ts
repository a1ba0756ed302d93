/* The map and what it knows. `MapView.vue` shows it; it is heavy, so only pages that are maps import it. */
export { convert, distance, type Point } from './coordinates'
export { openMap, type MapPoint } from './openMap'
export { findPlaces, placeAt, type Place } from './provider'
