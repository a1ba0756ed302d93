import { shallowRef } from 'vue'
import { loadOnce } from '@/functions/once'
import type { OpenPage } from '@/platform/pages'
import type { FormConf } from '@/utils/api/formConf'
import { scriptsOf, withinOf, type Values } from '../fields'
import type { OpenForm } from '../form'
import type { Evaluator } from './evaluator'
import { watchScripts } from './halted'
import { onlineUtils } from './onlineUtils'

/** So long a submission waits for its script. */
const patience = 60_000

/**
 * Lets the scripts and patterns of a design take part in its form. Their engine loads only when there are any; until it
 * is there, scripts wait in their order.
 */
export function joinScripts(form: OpenForm, { fields, funcs = {} }: FormConf, page: OpenPage) {
  const all = withinOf(fields)
  const scripts = scriptsOf({ fields, funcs })
  const needed =
    scripts.length > 0 || all.some(({ __config__: { regList } }) => regList?.some((one) => one.pattern))
  const watch = watchScripts(scripts)
  const engine = shallowRef<Evaluator>()
  let news: Values = {}
  const waiting: (() => void)[] = []

  /** A phone that has lost its connection tries again when it is needed next. */
  const ready = loadOnce(async () => {
    const { openEvaluator } = await import('./evaluator').catch(() => {
      throw '表单的脚本没有加载完，请检查网络后重试'
    })
    const { setFormData, setShowOrHide, setRequired, setDisabled, write } = form
    const tools = { setFormData, setShowOrHide, setRequired, setDisabled, ...onlineUtils(page) }
    const opened = await openEvaluator({ shared: 'formData', tools, write, watch })
    opened.tell(news)
    engine.value = opened
    for (const run of waiting.splice(0)) run()
    return opened
  })

  const run = (text?: string, argument?: Values) => {
    if (!text || watch.halted.value) return
    if (engine.value) engine.value.run(text, argument)
    else waiting.push(() => engine.value?.run(text, argument))
  }
  if (needed)
    form.useScripts({
      tell(changed) {
        if (engine.value) engine.value.tell(changed)
        else news = { ...news, ...changed }
      },
      run,
      matches: (pattern, value) => engine.value?.matches(pattern, value) ?? true,
    })

  /** The form is on screen. */
  function start() {
    run(funcs.onLoad)
    if (needed)
      ready().catch((reason: unknown) => console.warn('The scripts of a form are not there yet:', reason))
  }
  return {
    start,
    halted: watch.halted,
    /** The person wants the scripts all the same. */
    resume() {
      watch.halted.value = false
      start()
    },
    /** Lets the design have a look before the form is checked. It rejects, without a word, when nothing is to be sent. */
    async beforeSubmit() {
      if (!needed) return
      const { run } = await ready()
      if (watch.halted.value) return
      const answer = run(funcs.beforeSubmit ?? '() => {}')
      if (typeof answer !== 'object') return
      const late = new Promise((_, reject) => setTimeout(reject, patience))
      await Promise.race([answer, late]).catch(() => Promise.reject(undefined))
    },
    afterSubmit: () => run(funcs.afterSubmit),
  }
}
