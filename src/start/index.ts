/*
 * What each subsystem does at the turns of the app's life. A file in subsystems/ is found by itself: nobody edits
 * the start. Keep these files small, they load with the first page; import what is heavy when it is needed.
 */

export interface Subsystem {
  /** The app starts; the first page may already be loading. */
  start?(): unknown
  /** The app comes to the front, the start included. */
  front?(): unknown
  /** The app goes to the back. */
  background?(): unknown
  /** Somebody has signed in and their record is stored. */
  login?(): unknown
  /** The login ended. What belongs to the person must go, in memory as well; the tokens are still readable. */
  loginEnd?(): unknown
  /** Another project is current. Everything of the old one must go before anything new is asked for. */
  projectSwitch?(): unknown
}

export type Turn = keyof Subsystem

/** By their files. The app hands them over as it starts: they stand on stores and services, which take turns, too. */
let subsystems: Record<string, Subsystem> = {}
export const useSubsystems = (found: Record<string, Subsystem>) => void (subsystems = found)

/** Lets every subsystem take its step and waits for all; one that fails doesn't stop the others. */
export async function takeTurn(turn: Turn): Promise<void> {
  await Promise.all(
    Object.entries(subsystems).map(async ([file, steps]) => {
      try {
        await steps[turn]?.()
      } catch (failure) {
        console.error(`${file}: ${turn} failed`, failure)
      }
    }),
  )
}
