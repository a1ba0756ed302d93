import { choosePlace } from '@/components/form/PlacePicker/open'
import type { Point } from '@/platform/device/map'
import { whileLoading } from '@/platform/feedback'
import { regionOf } from '@/services/region'
import type { ProjectForm } from '@/utils/api/projects'

type Codes = Record<'province' | 'city' | 'county', string | undefined>

const unknown: Codes = { province: undefined, city: undefined, county: undefined }

/** The codes of the region that a point lies in. A form can be sent without those that don't come. */
async function loat_(place: Point): Promise<Codes> {
  try {
    const { county, region } = await whileLoading(regionOf(place), '识别中...', { mask: true })
    return { county, city: region?.city[0]?.parentId, province: region?.province[0]?.parentId }
  } catch (reason) {
    console.warn('The region of the place is unknown:', reason)
    return unknown
  }
}

/** Puts a place of the map into the form, and the codes of its region as soon as they are known. */
export function usePlace(form: ProjectForm) {
  let lookup: Promise<void> | undefined
  return {
    async mapPositioning() {
      const { longitude, latitude } = form
      const start = longitude && latitude ? { longitude: +longitude, latitude: +latitude } : undefined
      const place = await choosePlace(start)
      if (!place) return
      form.address = place.address
      form.longitude = place.longitude
      form.latitude = place.latitude
      Object.assign(form, unknown)
      const own = loat_(place).then((codes) => {
        // Another place may have been chosen since.
        if (lookup === own) Object.assign(form, codes)
      })
      lookup = own
    },
    /** Settles once no region is being looked up any more. */
    located: () => lookup,
  }
}
