import { NoReply } from '@/platform/network'
import type { TurnCommand } from '@/utils/api/cameras'

/** Between two directions, for the camera's motor. */
const rest = 1000

/** An order to stop goes out again after each of these, for as long as none was answered. Then somebody else may turn it. */
const pauses = [2000, 4000, 8000, 16_000, 30_000]

/**
 * Turns a camera for as long as a button is held. Whatever order the calls arrive in, a camera that nobody holds any
 * more comes to a stop.
 */
export function turning(send: (command: TurnCommand) => Promise<unknown>) {
  let turnedAt = -Infinity
  let held = false
  /** The order that hasn't been answered yet. */
  let pending: Promise<void> | undefined

  let again: ReturnType<typeof setTimeout> | undefined

  const order = (command: TurnCommand) => send(command).catch(() => undefined)

  /** Goes out until one is answered, be it by a refusal: a camera whose stop got lost would turn on and on. */
  function stop() {
    clearTimeout(again)
    if (held) return
    let answered = false
    const tell = ([pause, ...others]: number[]) => {
      if (answered) return
      if (pause) again = setTimeout(tell, pause, others)
      send('stop').then(
        () => (answered = true),
        (failure) => (answered ||= !(failure instanceof NoReply)),
      )
    }
    tell(pauses)
  }

  function release() {
    held = false
    stop()
    void pending?.then(stop)
  }

  return {
    /** Tells whether it was sent: a direction that follows too soon isn't. */
    hold(command: TurnCommand): boolean {
      if (!command.startsWith('zoom')) {
        if (Date.now() - turnedAt < rest) return false
        turnedAt = Date.now()
      }
      held = true
      clearTimeout(again)
      const own = order(command).then(() => {
        if (pending === own) pending = undefined
      })
      pending = own
      return true
    },
    release,
    /** The button is gone. */
    leave: () => void (held && release()),
  }
}
