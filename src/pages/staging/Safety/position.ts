/*
 * Keeps a socket open to the helmet server while a component lives and turns its frames into a
 * reactive place. Opening a connection sends the login and then the request for one device; a
 * closed one is replaced through `connectAgain`, which runs the same `connect` again.
 */
import { onMounted, onScopeDispose, shallowRef } from 'vue'
import { readJson } from '@/platform/pages'
import type { Point } from '@/platform/device/map'
import { connectAgain, openSocket, type Socket } from '@/platform/network'
import { helmetSocketUrl } from '@/settings'

/** A point out of what servers send, as numbers or texts. */
export function pointOf(latitude: unknown, longitude: unknown): Point | undefined {
  // Number('') and Number(null) are 0, which would put a helmet without a fix at 0, 0. They become
  // NaN here, while a real 0 passes.
  const [north, east] = [latitude, longitude].map((value) => (value || value === 0 ? Number(value) : NaN))
  return Number.isFinite(north) && Number.isFinite(east) ? { latitude: north!, longitude: east! } : undefined
}

/** Where a helmet is, as its server tells it. A lost connection comes back by itself. */
export function useHelmetPosition(deviceId: string) {
  const place = shallowRef<Point>()
  const connected = shallowRef(false)
  let socket: Socket | undefined
  let callOff = () => {}
  let gone = false

  const send = (cmd: string, data: unknown) => socket?.send(JSON.stringify({ cmd, data }))
  function connect() {
    socket = openSocket(helmetSocketUrl, {
      open() {
        connected.value = true
        send('login', '')
        send('Data', { deviceId, RData: '1', AData: '1' })
      },
      message(frame) {
        const told = readJson<{ data?: { x_point?: unknown; y_point?: unknown } }>(String(frame))?.data
        // A frame without a usable point keeps the last known place.
        place.value = pointOf(told?.x_point, told?.y_point) ?? place.value
      },
      close() {
        connected.value = false
        if (!gone) callOff = connectAgain(connect)
      },
    })
  }

  onMounted(connect)
  onScopeDispose(() => {
    // Set before the socket is closed, as its close event would otherwise plan another connection.
    gone = true
    callOff()
    socket?.close()
  })
  return { place, connected }
}
