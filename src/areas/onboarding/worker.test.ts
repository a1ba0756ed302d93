/*
 * Checks how a worker's card and an administrator's draft merge into the record to be saved.
 * `save` varies the company type and the photos, and fixes the year so that the expected age
 * doesn't move with the clock.
 */
import { expect, test } from 'vitest'
import { newPlacement } from './placement'
import { projectPersonnel } from './worker'

const card = {
  ...{
    personnelName: '贺春生',
    idCardNo: '990000199012310011',
    nationName: '汉',
    address: '松枝镇',
    gender: 1,
  },
  ...{ idCardType: '居民身份证', idCardFront: 'https://files/front', idCardBack: 'https://files/back' },
}
const save = (companyType: string, avater = 'https://files/smartsite/7.jpg', photos: string[] = []) =>
  projectPersonnel(
    card,
    {
      ...newPlacement({ projectCompanyId: '5', deptId: '50', postName: '木工', photos }),
      phoneNo: '154',
      avater,
    },
    { projectId: '2001', companyType, year: 2025 },
  )

test('a worker is saved with what the card says and what was filled in', () => {
  // Characters 6 to 9 of the card number are 1990, so the age is 2025 - 1990 = 35. `toEqual`
  // passes over undefined fields, hence the unchosen ones aren't listed.
  expect(save('劳务分包')).toEqual({
    ...{ ...card, projectId: '2001', companyId: '5', deptId: '50', postName: '木工', phoneNo: '154' },
    ...{ avater: 'https://files/smartsite/7.jpg', headPicUrl: '/smartsite/7.jpg', age: 35 },
    ...{ personnelType: 'L', workerProtocolUrl: '[]', hasBadMedicalHistory: 'N', isSpecialOperation: 'N' },
  })
  // Without `/smartsite` in it, the address is kept whole.
  const other = save('施工单位', 'https://files/8.jpg', ['https://files/9.jpg'])
  expect(other).toMatchObject({
    ...{ personnelType: 'M', headPicUrl: 'https://files/8.jpg' },
    workerProtocolUrl: '["https://files/9.jpg"]',
  })
})
