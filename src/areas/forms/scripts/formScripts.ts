import { shallowRef } from 'vue'
import { loadOnce } from '@/functions/once'
import type { FormConf } from '@/utils/api/formConf'
import { withinOf, type Values } from '../fields'
import type { OpenForm } from '../form'
import type { Evaluator } from './evaluator'
import { onlineUtils } from './onlineUtils'

/** So long a submission waits for its script. */
const patience = 60_000

/**
 * Lets the scripts and patterns of a design take part in its form. Their engine loads only when there are any; until it
 * is there, scripts wait in their order.
 */
export function joinScripts(form: OpenForm, { fields, funcs = {} }: FormConf) {
  const needed =
    Object.values(funcs).some(Boolean) ||
    withinOf(fields).some(
      ({ on, __config__: { regList } }) =>
        Object.values(on ?? {}).some(Boolean) || regList?.some((one) => one.pattern),
    )
  const engine = shallowRef<Evaluator>()
  let news: Values = {}
  const waiting: (() => void)[] = []

  /** A phone that has lost its connection tries again when it is needed next. */
  const ready = loadOnce(async () => {
    const { openEvaluator } = await import('./evaluator').catch(() => {
      throw '表单的脚本没有加载完，请检查网络后重试'
    })
    const { setFormData, setShowOrHide, setRequired, setDisabled, write } = form
    const tools = { setFormData, setShowOrHide, setRequired, setDisabled, ...onlineUtils }
    const opened = await openEvaluator({ shared: 'formData', tools, write })
    opened.tell(news)
    engine.value = opened
    for (const run of waiting.splice(0)) run()
    return opened
  })

  const run = (text?: string, argument?: Values) => {
    if (!text) return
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

  return {
    /** The form is on screen. */
    start() {
      run(funcs.onLoad)
      if (needed)
        ready().catch((reason: unknown) => console.warn('The scripts of a form are not there yet:', reason))
    },
    /** Lets the design have a look before the form is checked. It rejects, without a word, when nothing is to be sent. */
    async beforeSubmit() {
      if (!needed) return
      const answer = (await ready()).run(funcs.beforeSubmit ?? '() => {}')
      if (typeof answer !== 'object') return
      const late = new Promise((_, reject) => setTimeout(reject, patience))
      await Promise.race([answer, late]).catch(() => Promise.reject(undefined))
    },
    afterSubmit: () => run(funcs.afterSubmit),
  }
}
