import type { ProjectApplication, ProjectForm } from '@/utils/api/projects'
import { firstParties, storedParty } from './parties'

export const newForm = (): ProjectForm => ({
  name: '',
  type: '',
  startDate: '',
  endDate: '',
  projectLicence: '',
  address: '',
  latitude: '',
  longitude: '',
  appProjectFiveApplyList: firstParties(),
})

/** An application as the form takes it, to change it. */
export const formOf = (application: ProjectApplication): ProjectForm => ({
  ...newForm(),
  ...application.appProjectAddress,
  name: application.projectName ?? '',
  type: application.projectTypeId ?? '',
  startDate: application.appBasicInformation?.startDate ?? '',
  endDate: application.appBasicInformation?.endDate ?? '',
  id: application.projectId,
  projectLicence: application.projectLicence ?? '',
  appProjectFiveApplyList: application.appProjectFiveList?.map(storedParty) ?? firstParties(),
})
