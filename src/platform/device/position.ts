import { needSafeConnection, whileAsking } from './permissions'

/** A place on earth in WGS-84, as satellites give it. */
export interface Position {
  latitude: number
  longitude: number
  /** In metres. */
  accuracy: number
}

const reasons: Record<number, string> = {
  1: '没有定位权限，请在手机或浏览器的设置里打开',
  2: '暂时无法定位，请到开阔处再试',
  3: '定位超时，请到开阔处再试',
}

const locate = (options: PositionOptions) =>
  new Promise<GeolocationPosition>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(resolve, reject, options),
  )

/** Where the phone is. Rejects with a sentence when it can't tell. */
export async function position(): Promise<Position> {
  needSafeConnection()
  try {
    const { coords } = await whileAsking(['android.permission.ACCESS_FINE_LOCATION'], () =>
      locate({ enableHighAccuracy: true, timeout: 10_000 }).catch((failure: GeolocationPositionError) => {
        // Between walls no satellite is seen, but the network still knows roughly.
        if (failure.code === 1) throw failure
        return locate({ timeout: 10_000, maximumAge: 300_000 })
      }),
    )
    return { latitude: coords.latitude, longitude: coords.longitude, accuracy: coords.accuracy }
  } catch (failure) {
    throw new Error(reasons[(failure as GeolocationPositionError).code] ?? reasons[2])
  }
}
