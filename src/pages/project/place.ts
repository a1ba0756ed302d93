import { choosePlace } from '@/components/PlacePicker/open'
import type { Point } from '@/platform/device/map'
import { whileLoading } from '@/platform/feedback'
import { city, loat } from '@/utils/api/areas'
import type { ProjectForm } from '@/utils/api/projects'

type Codes = Record<'province' | 'city' | 'county', string | undefined>

const unknown: Codes = { province: undefined, city: undefined, county: undefined }

/** The codes of the region that a point lies in. A form can be sent without those that don't come. */
async function loat_({ longitude, latitude }: Point): Promise<Codes> {
  const codes = { ...unknown }
  try {
    const { data } = await whileLoading(loat(`${longitude},${latitude}`), '识别中...', { mask: true })
    codes.county = data.regeocode.addressComponent.adcode
    const [region] = (await city({ id: codes.county, parentId: '' })).data
    codes.city = region?.city[0]?.parentId
    codes.province = region?.province[0]?.parentId
  } catch (reason) {
    console.warn('The region of the place is unknown:', reason)
  }
  return codes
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
