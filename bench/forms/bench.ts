import type { Browser } from 'playwright-core'
import { startSite } from '../../server/index.ts'
import { field } from '../../server/site/design.ts'
import { storageOf } from '../../server/site/logins.ts'
import { newRecord } from '../../server/site/modelRecords.ts'
import { models } from '../../server/site/models.ts'
import { people } from '../../server/site/people.ts'
import { inTurns, slowPhone } from '../stopwatch.ts'

/** In milliseconds. A key that takes longer than a frame makes the typing stutter. */
const limits = { list: 400, form: 400, key: 16 }

const groups = 60
const records = 1000

/** Each group has a script, a formula over the one before it, a choice that depends on it, and a limit. */
const linked = Array.from({ length: groups }, (_, at) => [
  field('input', `text${at}`, `名称${at}`, {
    on: {
      change: `({ data, formData, setFormData }) => setFormData('echo${at}', data + formData.number${at})`,
    },
  }),
  field('input', `echo${at}`, `回显${at}`),
  field('inputNumber', `number${at}`, `数量${at}`, { config: { defaultValue: at } }),
  field('calculate', `sum${at}`, `合计${at}`, {
    expression: [{ __vModel__: `number${at}` }, '+', { __vModel__: at ? `sum${at - 1}` : 'number0' }],
  }),
  field('datePicker', `day${at}`, `日期${at}`, {
    format: 'yyyy-MM-dd',
    config: { startTimeRule: true, startTimeType: 2, startRelationField: `day${at - 1}` },
  }),
]).flat()

/** The workbench leads to the diary, so it becomes that form. */
const diary = models.find(({ id }) => id === 'diary')
if (diary)
  Object.assign(diary, {
    form: { fields: linked },
    list: {
      hasPage: false,
      columnList: linked
        .slice(0, 5)
        .map(({ __vModel__: prop, __config__: { qvKey, label } }) => ({ prop, label, qvKey })),
    },
    records: Array.from({ length: records }, (_, at) => newRecord({ text0: `第${at}条` }, '1001')),
  })

/** How long a form of 300 linked fields and a list of 1,000 records take to show, and a key in that form. */
export default async function forms(browser: Browser) {
  const site = await startSite({ port: 0 })
  const measure = async () => {
    const phone = await slowPhone(
      browser,
      `http://localhost:${site.port}/`,
      people[0] && storageOf(people[0]),
    )
    await phone.loaded('.menu-tile')
    const open = () => phone.tap('.menu-tile:has-text("施工日志")', '.record')
    const add = () => phone.tap('.add-button', '.fields .form-row')
    const back = () => phone.page.locator('.page:not([inert]) [aria-label=返回]').tap()
    // The first time, their code comes too.
    await open()
    const first = await add()
    await back()
    await back()
    const list = await open()
    const form = await add()
    await phone.page.waitForTimeout(3000)
    const key = await phone.page.evaluate(async () => {
      const input = document.querySelector<HTMLInputElement>('.page:not([inert]) .fields input')!
      const echo = document.querySelectorAll<HTMLInputElement>('.page:not([inert]) .fields input')[1]!
      const keys = 40
      let time = 0
      for (let at = 1; at <= keys; at++) {
        const text = 'x'.repeat(at)
        const start = performance.now()
        input.value = text
        input.dispatchEvent(new Event('input', { bubbles: true }))
        await new Promise<void>((resolve) => queueMicrotask(resolve))
        await Promise.resolve()
        time += performance.now() - start
        await new Promise((resolve) => setTimeout(resolve, 20))
        if (echo.value !== `${text}0`) throw new Error(`The script did not follow: ${echo.value}`)
      }
      return time / keys
    })
    await phone.close()
    return { first, list, form, key }
  }
  const [figures = {}] = await inTurns(5, [measure])
  await site.close()
  const { first = 0, list = 0, form = 0, key = 0 } = figures
  console.log(
    `A list of ${records} records in one answer: ${list.toFixed(0)} ms (limit ${limits.list} ms)\n` +
      `A form of ${linked.length} linked fields: ${form.toFixed(0)} ms, the first time ${first.toFixed(0)} ms ` +
      `(limit ${limits.form} ms)\nA key with its script and formulas: ${key.toFixed(1)} ms (limit ${limits.key} ms)`,
  )
  if (list > limits.list || form > limits.form || key > limits.key) process.exitCode = 1
}
