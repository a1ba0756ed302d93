import { latestOnly } from '@/composables/latest'
import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { readLicence } from '@/services/cloud'
import type { CompanyForm } from '@/utils/api/companies'

/** What a licence tells of a company. */
export type Printed = Pick<CompanyForm, 'name' | 'businessLicense' | 'address'>

/** Takes over what a photo says. What was typed stays; what an earlier photo had filled in makes room. */
export function filledIn(form: Printed, earlier: Partial<Printed>, read: Printed): Printed {
  const fill = (key: keyof Printed) => (form[key] && form[key] !== earlier[key] ? form[key] : read[key])
  return { name: fill('name'), businessLicense: fill('businessLicense'), address: fill('address') }
}

/** Returns what reads a photo of a licence into the form. When photos follow each other, the last one counts. */
export function useLicence(form: Printed) {
  const begin = latestOnly()
  let earlier: Partial<Printed> = {}

  return async function recoglenliu(path: string) {
    const isLatest = begin()
    try {
      const { name, code, address } = await whileLoading(readLicence(path), '扫描中……')
      if (!isLatest()) return
      const read = { name, address, businessLicense: code }
      Object.assign(form, filledIn(form, earlier, read))
      earlier = read
      toast('扫描成功', { icon: 'success' })
    } catch (failure) {
      if (isLatest()) toast(reasonOf(failure, '营业执照识别失败'))
    }
  }
}
