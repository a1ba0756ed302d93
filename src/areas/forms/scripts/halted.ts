import { ref, type Ref } from 'vue'
import { personal } from '@/session'

const key = 'runningScripts'

/** A short name for a design's scripts. Once the office has mended them, it is another one. */
function nameOf(scripts: unknown) {
  const text = JSON.stringify(scripts)
  let name = 0
  for (let at = 0; at < text.length; at++) name = (name * 31 + text.charCodeAt(at)) | 0
  return name
}

export interface Watch {
  /** They took the app with them when they ran last, so they rest until the person wants them. */
  halted: Ref<boolean>
  begin(): void
  end(): void
}

/**
 * A few things that a script can do have no end and can't be stopped from outside: the phone hangs, and whoever opens the
 * form again would lose it again. So a design stands noted while its scripts run, and is known if that is where it ended.
 */
export function watchScripts(scripts: unknown): Watch {
  const name = nameOf(scripts)
  return {
    halted: ref(personal.get(key) === name),
    begin: () => personal.set(key, name),
    end: () => personal.remove(key),
  }
}
