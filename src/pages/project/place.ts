import { choosePlace } from '@/components/PlacePicker/open'
import { takeTurns } from '@/composables/latest'
import type { Point } from '@/platform/device/map'
import { hideLoading, showLoading } from '@/platform/feedback'
import { city, loat } from '@/utils/api/areas'
import type { ProjectForm } from '@/utils/api/projects'

/** Puts a place of the map into the form, with the codes of the region that it lies in. */
export function usePlace(form: ProjectForm) {
  const begin = takeTurns()
  let lookup: Promise<unknown> = Promise.resolve()

  async function loat_({ longitude, latitude }: Point) {
    const counts = begin()
    showLoading('识别中...', { mask: true })
    const { data } = await loat(`${longitude},${latitude}`).finally(hideLoading)
    if (!counts()) return
    const county = data.regeocode.addressComponent.adcode
    form.county = county
    const [region] = (await city({ id: county, parentId: '' })).data
    if (!counts()) return
    form.city = region?.city[0]?.parentId
    form.province = region?.province[0]?.parentId
  }

  return {
    async mapPositioning() {
      const { longitude, latitude } = form
      const start = longitude && latitude ? { longitude: +longitude, latitude: +latitude } : undefined
      const place = await choosePlace(start)
      if (!place) return
      const codes = { county: undefined, city: undefined, province: undefined }
      Object.assign(form, codes, {
        address: place.address,
        longitude: place.longitude,
        latitude: place.latitude,
      })
      // The form can be sent without the codes.
      lookup = loat_(place).catch((reason) => console.warn('The region of the place is unknown:', reason))
    },
    /** Settles when the codes are there, or will not come. */
    found: () => lookup,
  }
}
