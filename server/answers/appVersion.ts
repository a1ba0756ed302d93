import { answers, file, numberOf } from '../answers.ts'
import { installPackage, updateFor } from '../site/appUpdate.ts'

export default answers({
  'POST /app-api/appVersion/versionUpdating': ({ body }) => updateFor(numberOf(body.appVersion)),
  'GET /sample/kestrova-1.9.10.apk': () => file('application/vnd.android.package-archive', installPackage),
})
