import type { TurnCommand } from '@/utils/api/cameras'

/** Between two directions, for the camera's motor. */
const rest = 1000

/**
 * Turns a camera for as long as a button is held. Whatever order the calls arrive in, a camera that nobody holds any
 * more comes to a stop.
 */
export function turning(send: (command: TurnCommand) => Promise<unknown>) {
  let turnedAt = -Infinity
  let held = false
  /** The order that hasn't been answered yet. */
  let pending: Promise<void> | undefined

  const order = (command: TurnCommand) => send(command).catch(() => undefined)
  const stop = () => void (held || order('stop'))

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
