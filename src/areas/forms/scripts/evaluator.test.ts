import { beforeEach, expect, test, vi } from 'vitest'
import { openEvaluator, type ScriptHost } from './evaluator'

const warn = vi.spyOn(console, 'warn')
beforeEach(() => void warn.mockReset().mockImplementation(() => {}))

async function open(values: Record<string, unknown> = {}, tools: ScriptHost['tools'] = {}) {
  const write = (changed: object) => void Object.assign(values, changed)
  const evaluator = await openEvaluator({ shared: 'formData', tools, write })
  evaluator.tell(structuredClone(values))
  return { values, ...evaluator }
}

test('a script reads and writes the record, also within its rows', async () => {
  const { values, run, tell } = await open({ sum: 1, rows: [{ count: 2 }] })
  run(
    `({ formData, data }) => {
    formData.sum += data
    formData.rows.forEach((row) => row.count++)
    formData.rows.push({ count: 9 })
  }`,
    { data: 4 },
  )
  expect(values).toEqual({ sum: 5, rows: [{ count: 3 }, { count: 9 }] })

  tell({ sum: 10 })
  run('({ formData }) => { formData.sum *= 2 }')
  expect(values.sum).toBe(20)
})

test('a tool sees what the script has written, and the script what the tool has changed', async () => {
  const seen: unknown[] = []
  const form = await open(
    { a: 1, b: 1 },
    {
      setFormData(name: string, value: unknown) {
        seen.push(form.values.a)
        Object.assign(form.values, { [name]: value })
        form.tell({ [name]: value })
        // One change leads to the next script, before the first has ended.
        if (name === 'b') form.run('({ formData }) => { formData.c = formData.b + 1 }')
      },
    },
  )
  form.run(`({ formData, setFormData }) => {
    formData.a = 2
    setFormData('b', 5)
    formData.d = formData.b
  }`)
  expect(seen).toEqual([2])
  expect(form.values).toEqual({ a: 2, b: 5, c: 6, d: 5 })
})

test.each([
  ['an arrow function that ends in a semicolon', '() => true;', true],
  ['a named function', 'function check() { return 1 }', true],
  ['a function that refuses', '() => 0', false],
  ['a value', '42', undefined],
  ['an asynchronous function', 'async () => true', undefined],
  ['a mistake in writing', '() => {', undefined],
  ['one that throws', '() => { throw 1 }', undefined],
  ['one that looks for the app', '() => window.localStorage', undefined],
  ['one that never ends', '() => { while (true); }', undefined],
  ['a walk through endless places', '() => Array(2 ** 32 - 1).indexOf(1)', undefined],
  ['a walk through endless places within a list', '() => [[Array(2 ** 32 - 1)]].flat(2)', undefined],
  ['one that comes up while lists are laid out', '() => [1].flatMap(() => Array(2 ** 32 - 1))', undefined],
  ['an endless template', '() => String.raw({ raw: { length: 2 ** 32 - 1 } })', undefined],
  [
    'lists within lists',
    "() => [1, [2, [3]]].flat().length === 3 && [1, 2].flatMap((n) => [n, n]).join('') === '1122'",
    true,
  ],
  ['a search for half of a text', "() => 'a'.repeat(5e6).includes('a'.repeat(2e6) + 'b')", undefined],
  ['deep nesting', `() => ${'['.repeat(100_000)}`, undefined],
])('%s', async (_what, text, answer) => {
  const { run } = await open()
  expect(run(text)).toBe(answer)
  expect(warn).toHaveBeenCalledTimes(answer === undefined ? 1 : 0)
  expect(run('() => true')).toBe(true)
})

test('a chain of promises without an end gives the phone back, and what it wrote stands', async () => {
  const { values, run } = await open({ steps: 0 })
  run('({ formData }) => { (async () => { for (;;) await formData.steps++ })() }')
  expect(values.steps).toBeGreaterThan(100)
})

test('what a script writes into the log can be read there', async () => {
  const { run } = await open()
  expect(run("() => { console.log('count', 5); return 1 }")).toBe(true)
  expect(warn).toHaveBeenCalledWith('A script says:', 'count', 5)
})

test('what a script changed before it failed stands', async () => {
  const { values, run } = await open({ a: 1 })
  run('({ formData }) => { formData.a = 2; nothing.there }')
  expect(values.a).toBe(2)
})

test('a submission waits for what a script asks a server, and ends with a refusal', async () => {
  const request = vi.fn(async (url: string) => {
    if (url === '/bad') throw '库存不足'
    return { data: { left: 7 } }
  })
  const { values, run } = await open({}, { 'onlineUtils.request': request })
  const ask = (url: string) =>
    run(`({ formData, onlineUtils }) => onlineUtils.request('${url}').then(
      ({ data }) => { formData.left = data.left },
      (reason) => { formData.reason = reason; throw reason },
    )`)
  await expect(ask('/good')).resolves.toBeUndefined()
  await expect(ask('/bad')).rejects.toThrow()
  expect(values).toEqual({ left: 7, reason: '库存不足' })
})

test('without a shared name the fields themselves are the argument', async () => {
  const rows = [{ count: 1 }]
  const write = vi.fn()
  const { tell, run } = await openEvaluator({ tools: {}, write })
  tell({ data: rows })
  run('({ data }) => { data[0].text = data[0].count + "台" }')
  expect(write).toHaveBeenCalledWith({ data: [{ count: 1, text: '1台' }] })
})

test('numbers and times read as in China', async () => {
  const { values, run } = await open()
  run(`({ formData }) => {
    formData.number = (-1234567.5).toLocaleString()
    formData.money = (1234).toLocaleString('zh-CN', { minimumFractionDigits: 2 })
    formData.time = new Date(2024, 2, 5, 8, 7).toLocaleString()
  }`)
  expect(values).toEqual({ number: '-1,234,567.5', money: '1,234.00', time: '2024/3/5 08:07:00' })
})

test('a pattern that is invalid or freezes holds nobody up', async () => {
  const { matches } = await open()
  expect([matches('^\\d{3}$', '123'), matches('^\\d{3}$', '12')]).toEqual([true, false])
  expect(matches('(', 'x')).toBe(true)
  const start = performance.now()
  expect(matches('^(a+)+$', `${'a'.repeat(40)}b`)).toBe(true)
  expect(performance.now() - start).toBeLessThan(5000)
})
