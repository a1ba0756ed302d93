import { whyOf } from '@/functions/modals'
import { CalledOff, isCalledOff, noNetwork, NoReply } from '@/platform/network'
import type { OpenPage } from '@/platform/pages'
import { known, thingOf } from '@/platform/resting'
import type { FormConf } from '@/utils/api/formConf'
import { scriptsOf, withinOf, type Values } from '../fields'
import type { OpenForm } from '../form'
import type { Around, ScriptHost } from './evaluator'
import { onlineUtils } from './onlineUtils'

/** Fetches the engine for a design that has scripts or patterns. */
export async function fetchEngine(conf: FormConf) {
  const patterns = withinOf(conf.fields).flatMap(({ __config__: { regList } }) => regList ?? [])
  if (!scriptsOf(conf).length && !patterns.some(({ pattern }) => pattern)) return undefined
  return import('./evaluator').catch(() => {
    throw noNetwork
  })
}

/** Lets the scripts and patterns of a design take part in its form. `onLoad` has run before anybody sees it. */
export async function joinScripts(form: OpenForm, conf: FormConf, page: OpenPage) {
  const { funcs = {} } = conf
  const { rests, wake, begin } = thingOf(JSON.stringify(scriptsOf(conf)))
  const { setFormData, setShowOrHide, setRequired, setDisabled, write } = form
  const utils = onlineUtils(page)
  /** Why a call failed, or what a script has said itself since. */
  let reason: unknown
  function takeReason() {
    const failure = reason
    reason = undefined
    return failure
  }
  const tools: ScriptHost['tools'] = {
    ...{ setFormData, setShowOrHide, setRequired, setDisabled, ...utils },
    async 'onlineUtils.request'(...asked) {
      try {
        return await utils['onlineUtils.request']?.(...asked)
      } catch (failure) {
        reason = failure
        throw failure
      }
    },
    'onlineUtils.toast'(...words) {
      reason = new CalledOff(String(words[0]))
      utils['onlineUtils.toast']?.(...words)
    },
  }

  const [fetched] = await Promise.all([fetchEngine(conf), known])
  const engine = await fetched?.openEvaluator({ shared: 'formData', tools, write, begin })
  const run = (text?: string, data?: Values, around?: Around) =>
    text && !rests.value ? engine?.run(text, data, around) : undefined
  if (engine) form.useScripts({ ...engine, run })
  const load = () => void run(funcs.onLoad, undefined, form.givingWay)
  load()

  return {
    /** They hung the phone when they ran last, and wait until the person wants them. */
    halted: rests,
    resume() {
      wake()
      load()
    },
    /**
     * Waits for what follows from the last fields: linked records, and what scripts have asked for, which may link others.
     * Tells whether all is there. When a script got no answer it rejects once, so that people have a look.
     */
    async complete() {
      do if (!(await form.complete())) return false
      while (await engine?.rest())
      if (takeReason() instanceof NoReply) throw '有内容没有加载出来，请检查后再提交'
      return true
    },
    /** Lets the design have a look before the form is checked. It rejects, mostly without a word, when nothing is to be sent. */
    async beforeSubmit() {
      reason = undefined
      const answer = run(funcs.beforeSubmit)
      if (typeof answer !== 'object') return
      await answer.catch(() => {
        const failure = takeReason() ?? new CalledOff()
        throw isCalledOff(failure) ? failure : whyOf(failure)
      })
    },
    afterSubmit: () => void run(funcs.afterSubmit),
  }
}

export type FormScripts = Awaited<ReturnType<typeof joinScripts>>
