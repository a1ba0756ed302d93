import { cloudCode } from '@/settings'

/** The cloud services know the app by a code, and their calls go out as forms. */
export const authorization = { Authorization: `APPCODE ${cloudCode}` }
export const asForm = {
  ...authorization,
  'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8',
}
