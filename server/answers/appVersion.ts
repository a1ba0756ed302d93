import { answers, file, numberOf } from '../answers.ts'

/** As large as a picture: what counts is that it arrives. */
const installPackage = Buffer.alloc(3_000_000)
const newest = 1910
let offered = false

export default answers({
  'POST /app-api/appVersion/versionUpdating': ({ body }) =>
    offered && numberOf(body.appVersion) < newest
      ? {
          versionUpdating: true,
          updateContent: '1. 工作台打开更快\n2. 修复了已知问题',
          mustUpdate: 'false',
          download: '/sample/kestrova-1.9.10.apk',
          appSize: installPackage.length,
        }
      : null,

  /** Offers the newer version from now on, or no longer. */
  'POST /sample/update': ({ body }) => void (offered = body.offered !== false),
  'GET /sample/kestrova-1.9.10.apk': () => file('application/vnd.android.package-archive', installPackage),
})
