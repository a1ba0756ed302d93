import { defineAsyncComponent } from 'vue'
import type { Place, Point } from '@/platform/device/map'
import { openOverlay } from '@/platform/overlay'

/** The map is heavy, and few forms ask for a place. */
const PlacePicker = defineAsyncComponent(() => import('./index.vue'))

/** Chooses a place on the map, from a point or from where the phone is. None: it was closed. All is in GCJ-02. */
export const choosePlace = (start?: Point) => openOverlay<Place>(PlacePicker, { start }).result
