import type { Place, Point } from '@/platform/device/map'
import { openLater } from '@/platform/overlay'

/**
 * Chooses a place on the map, from a point or from where the phone is. None: it was closed. All is in GCJ-02. The map
 * is heavy, and few forms ask for a place.
 */
export const choosePlace = (start?: Point) => openLater<Place>(() => import('./index.vue'), { start })
