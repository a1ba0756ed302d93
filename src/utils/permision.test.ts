/*
 * Checks how the phone's answer becomes 1, 0, -1 or an error record, and what the person sees
 * meanwhile. `phone` replaces the browser's permission query and camera, while the device layer
 * between them and `permision` stays real. Each test mounts its own `OverlayHost`, because the
 * settings dialog and the note are both read from what it renders.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { permissionAnswered, permissionAsked } from '@/platform/device'
import { OverlayHost } from '@/platform/overlay'
import { askBack } from '@/platform/pages'
import { perListener } from '@/components/person/PermissionNote/perListener'
import { permision } from './permision'

const camera = 'android.permission.CAMERA'
const storage = 'android.permission.WRITE_EXTERNAL_STORAGE'

/** A phone whose person answers the camera's question, or whose camera is broken. */
function phone(before: PermissionState, after: PermissionState, failure?: string) {
  let state = before
  vi.stubGlobal('isSecureContext', true)
  vi.stubGlobal('navigator', {
    userAgent: '',
    permissions: { query: async () => ({ state }) },
    mediaDevices: {
      getUserMedia: async () => {
        await nextTick()
        // The state changes before the failure is thrown, so a query after a refusal already sees
        // `after`. With the same NotAllowedError, 'prompt' then gives 0 and 'denied' gives -1.
        state = after
        if (failure) throw new DOMException('broken', failure)
        return { getTracks: () => [] }
      },
    },
  })
}

const screen = () => mount(OverlayHost)
let shown: ReturnType<typeof screen>
beforeEach(() => (shown = screen()))
afterEach(() => {
  shown.unmount()
  vi.unstubAllGlobals()
})

test.each([
  ['granted before', phone.bind(null, 'granted', 'granted'), 1, false],
  ['granted now', phone.bind(null, 'prompt', 'granted'), 1, false],
  ['refused this time', phone.bind(null, 'prompt', 'prompt', 'NotAllowedError'), 0, false],
  ['refused for good', phone.bind(null, 'prompt', 'denied', 'NotAllowedError'), -1, true],
  ['refused long ago', phone.bind(null, 'denied', 'denied'), -1, true],
  [
    'no camera',
    phone.bind(null, 'prompt', 'prompt', 'NotFoundError'),
    { code: 'NotFoundError', message: 'broken' },
    false,
  ],
])('a permission %s', async (_case, set, result, offersSettings) => {
  set()
  expect(await permision.requestAndroidPermission(camera)).toEqual(result)
  // `requestAndroidPermission` returns without waiting for the settings dialog, so the overlay
  // needs a tick to render before its text is read.
  await nextTick()
  expect(shown.text().includes('权限未开启！')).toBe(offersSettings)
  askBack()
})

test('over plain http there is nobody to ask, and no settings to blame', async () => {
  phone('denied', 'denied')
  // This has to follow `phone`, which sets the flag to true. The camera's state is 'denied', yet
  // the result is a record and not -1.
  vi.stubGlobal('isSecureContext', false)
  const result = await permision.requestAndroidPermission(camera)
  expect(result).toMatchObject({ message: expect.stringContaining('https') })
})

test('what no phone of this kind guards is granted', async () => {
  expect(await permision.requestAndroidPermission('android.permission.WRITE_CONTACTS')).toBe(1)
})

test('the reason stands on the screen while the phone asks', async () => {
  perListener()
  const see = async () => {
    await nextTick()
    return shown.find('.permission-note').exists() && shown.find('.permission-note strong').text()
  }
  // Two permissions asked for together share one note, and the answer takes it away.
  permissionAsked.emit([camera, storage])
  expect(await see()).toBe('相机/相册权限说明')
  permissionAnswered.emit()
  expect(await see()).toBe(false)
  permissionAsked.emit(['android.permission.WRITE_CONTACTS'])
  expect(await see()).toBe(false)
})
