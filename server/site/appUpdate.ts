/** As large as a picture: what counts is that it arrives. */
export const installPackage = Buffer.alloc(3_000_000)

const newest = 1910
let offered: 'no' | 'free' | 'must' = 'no'

/** Whether the app is offered a newer version when it starts, and whether it may put that off. */
export const offerUpdate = (how: typeof offered) => void (offered = how)

export const updateFor = (installed: number) =>
  offered === 'no' || installed >= newest
    ? null
    : {
        versionUpdating: true,
        updateContent: '1. 工作台打开更快\n2. 修复了已知问题',
        mustUpdate: String(offered === 'must'),
        download: '/sample/kestrova-1.9.10.apk',
        appSize: installPackage.length,
      }
