/*
 * Registers companies and serves their list, details, code data and drawn licence from one shared
 * array. Calls with an id in their path go through `companyOf`, which refuses an unknown one. The
 * list shows a person the companies they registered themselves.
 */
import type { EnterpriseList, reqQrcodeInfo } from '@/utils/api/companies'
import { answers, file, pageOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { companies, licencePicture, type Company } from '../site/companies.ts'
import { timeText } from '../site/time.ts'

const companyOf = ({ params }: Ask) => companies.find(({ id }) => id === params.id) ?? refuse('企业不存在')

export default answers({
  'POST /app-api/company/page': ({ me, body }): ReplyTo<typeof EnterpriseList> =>
    pageOf(
      companies.filter(({ ownerId }) => ownerId === me.id),
      body,
    ),
  'POST /app-api/company/info/:id': companyOf,
  'POST /app-api/company/q-mar/:id': (ask): ReplyTo<typeof reqQrcodeInfo> => {
    const { id, name, businessLicense } = companyOf(ask)
    return { companyId: id, companyName: name, organizationCode: businessLicense }
  },
  'POST /app-api/company/save': ({ me, body }) => {
    // Reads a required field and refuses the whole request when it is empty.
    const read = (key: keyof Company) => textOf(body[key]) || refuse('企业信息不完整')
    const businessLicense = read('businessLicense')
    // The business licence code is unique over all companies, whoever owns them.
    if (companies.some((company) => company.businessLicense === businessLicense)) refuse('该企业已被注册')
    // The new record is built before `unshift` runs, so a missing field refuses the request with
    // the array unchanged. The newest company comes first. Its id is the count plus one: with 4
    // companies the next is '5', which stays unique as long as none is removed.
    companies.unshift({
      id: String(companies.length + 1),
      ownerId: me.id,
      name: read('name'),
      businessLicense,
      businessLicensePic: read('businessLicensePic'),
      province: read('province'),
      city: read('city'),
      // Some cities have no districts.
      county: textOf(body.county),
      address: read('address'),
      createTime: timeText(),
    })
  },

  'GET /sample/licences/:id': (ask) => {
    // The licence is drawn from the stored fields on each request, not from the picture that was
    // sent in `businessLicensePic`.
    const { name, businessLicense, address } = companyOf(ask)
    return file('image/svg+xml', licencePicture({ name, address, code: businessLicense }))
  },
})
