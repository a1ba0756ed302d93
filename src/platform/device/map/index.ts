/* The map and what it knows. `MapView.vue` shows it; it is heavy, so only pages that are maps import it. */
export { convert, type Point } from './coordinates'
export { findPlaces, placeAt, type Place } from './provider'
