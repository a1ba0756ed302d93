/*
 * Tells the app whether its version, read as a number, has an update, and hands out the package to
 * install.
 */
import type { versionUpdating } from '@/utils/api/app'
import { answers, file, numberOf, type ReplyTo } from '../answers.ts'
import { installPackage, updateFor } from '../site/appUpdate.ts'

export default answers({
  'POST /app-api/appVersion/versionUpdating': ({ body }): ReplyTo<typeof versionUpdating> =>
    updateFor(numberOf(body.appVersion)),
  'GET /sample/kestrova-1.9.10.apk': () => file('application/vnd.android.package-archive', installPackage),
})
