/** Until the server's clock was heard, the phone's counts as this fast. What comes twice does no harm. */
const caution = 5 * 60_000

/** How far the server's clock is ahead of the phone's, in milliseconds. */
let ahead = -caution

/** The server tells the time. */
export const hearTime = (time: number | undefined) => void (time && (ahead = time - Date.now()))

/** A moment of the phone's clock by that of the server, in Unix seconds. */
export const serverSeconds = (moment: number) => Math.floor((moment + ahead) / 1000)
