/*
 * The inside of the script engine, where the texts of the office's designer run. All that it has of the app is `host`,
 * which takes and gives JSON. It keeps a copy of the record; at each crossing, both sides tell what has changed.
 */
// eslint-disable-next-line @typescript-eslint/no-unused-expressions -- the engine takes the value of this file
;(host, setup) => {
  const { shared, tools } = JSON.parse(setup)
  const values = {}
  const written = new Set()
  /** Lists and records that a script has seen, as they were then: it may change them from within. */
  const seen = new Map()
  const waiting = new Map()

  const isObject = (value) => typeof value === 'object' && value !== null

  /** Rows have numbers when they cross: a script may go on with one while somebody removes another. */
  const numbers = new WeakMap()
  let born = 0
  function numberOf(row) {
    if (isObject(row) && !numbers.has(row)) numbers.set(row, --born)
    return numbers.get(row)
  }
  const pack = (value) => (Array.isArray(value) ? { value, rows: value.map(numberOf) } : { value })
  /** Lays what has come into the list and the rows that scripts hold. */
  function unpack(held, { value, rows }) {
    if (!rows) return value
    const own = new Map(Array.isArray(held) ? held.map((row) => [numberOf(row), row]) : [])
    const list = value.map((row, at) => {
      const before = rows[at] && own.get(rows[at])
      if (isObject(row) && !before) numbers.set(row, rows[at])
      if (!before) return row
      for (const key of Object.keys(before)) if (!(key in row)) delete before[key]
      return Object.assign(before, row)
    })
    return Array.isArray(held) ? (held.splice(0, held.length, ...list), held) : list
  }

  const watch = (key) => {
    if (isObject(values[key]) && !seen.has(key)) seen.set(key, JSON.stringify(values[key]))
  }
  const record = new Proxy(values, {
    get(_, key) {
      watch(key)
      return values[key]
    },
    set(_, key, value) {
      values[key] = value
      written.add(key)
      return true
    },
    deleteProperty(_, key) {
      written.add(key)
      return delete values[key]
    },
  })

  function changes() {
    const changed = {}
    for (const [key, before] of seen) {
      const now = JSON.stringify(values[key])
      if (now === before) continue
      written.add(key)
      seen.delete(key)
    }
    for (const key of written) {
      changed[key] = pack(values[key] ?? null)
      watch(key)
    }
    written.clear()
    return changed
  }
  function accept(changed) {
    for (const key of Object.keys(changed)) {
      values[key] = unpack(values[key], changed[key])
      // A script may hold it, and go on changing it.
      if (seen.delete(key)) watch(key)
    }
  }

  const call =
    (name) =>
    (...args) => {
      const { changed, value, waits, failed } = JSON.parse(
        host(JSON.stringify({ name, args: args.map(pack), changed: changes() })),
      )
      accept(changed)
      if (failed !== undefined) throw failed
      return waits ? new Promise((...ends) => waiting.set(waits, ends)) : value
    }

  /** What every script can call; a point stands where functions are in a record. */
  const helpers = {}
  for (const path of tools) {
    const [first, second] = path.split('.')
    if (second) (helpers[first] ??= {})[second] = call(path)
    else helpers[first] = call(path)
  }
  for (const helper of Object.values(helpers)) Object.freeze(helper)

  globalThis.console = Object.fromEntries(
    ['log', 'info', 'warn', 'error', 'debug'].map((name) => [name, call('log')]),
  )

  const isFunction = (value) => Object.prototype.toString.call(value) === '[object Function]'
  /** Only a plain function counts. Most texts are expressions, and some end with a semicolon. */
  function compile(text) {
    for (const code of [`(${text}\n)`, `(${text.trim().replace(/;+$/, '')}\n)`, text]) {
      try {
        const value = (0, eval)(code)
        return isFunction(value) ? value : undefined
      } catch (failure) {
        if (!(failure instanceof SyntaxError) || code === text) throw failure
      }
    }
  }

  const group = (number) =>
    String(number).replace(/^-?\d+/, (whole) => whole.replace(/\d(?=(\d{3})+$)/g, '$&,'))
  const two = (number) => String(number).padStart(2, '0')
  const define = (type, methods) => {
    for (const name of Object.keys(methods)) type.prototype[name] = methods[name]
  }

  /*
   * What the engine does by itself can't be stopped: neither a walk through a list of four thousand million empty places,
   * nor a search for half of a long text in the other half.
   */
  const longestList = 1e6
  const longestSearch = 1e8
  const limit = (type, isTooLong) => {
    for (const [name, { value: own }] of Object.entries(Object.getOwnPropertyDescriptors(type)))
      if (typeof own === 'function' && name !== 'constructor')
        type[name] = function (...args) {
          if (isTooLong(this, args)) throw new RangeError(`${name} takes too long`)
          return own.apply(this, args)
        }
  }
  function hasLongList(list, args) {
    for (const one of args) if (one?.length > longestList) return true
    return list?.length > longestList
  }
  limit(Array.prototype, hasLongList)
  limit(Object.getPrototypeOf(Uint8Array.prototype), hasLongList)
  limit(String.prototype, (text, [sought]) => text?.length * sought?.length > longestSearch)
  limit(String, (_, [template]) => template?.raw?.length > longestList)
  /** Two also walk through the lists within. */
  const isLong = (one) => Array.isArray(one) && (one.length > longestList || one.some(isLong))
  const { flat } = Array.prototype
  Array.prototype.flat = function (depth) {
    if (isLong(this)) throw new RangeError('flat takes too long')
    return flat.call(this, depth)
  }
  Array.prototype.flatMap = function (...args) {
    return this.map(...args).flat()
  }

  define(Number, {
    toLocaleString(
      _,
      { minimumFractionDigits: least = 0, maximumFractionDigits: most = Math.max(3, least) } = {},
    ) {
      if (!Number.isFinite(+this)) return String(this)
      const [whole, decimals = ''] = (+this).toFixed(most).split('.')
      const kept = decimals.slice(0, least) + decimals.slice(least).replace(/0+$/, '')
      return group(whole) + (kept && `.${kept}`)
    },
  })
  define(Date, {
    toLocaleDateString() {
      return `${this.getFullYear()}/${this.getMonth() + 1}/${this.getDate()}`
    },
    toLocaleTimeString() {
      return [this.getHours(), this.getMinutes(), this.getSeconds()].map(two).join(':')
    },
    toLocaleString() {
      return `${this.toLocaleDateString()} ${this.toLocaleTimeString()}`
    },
  })

  return {
    run(input) {
      const { text, data, changed, id } = JSON.parse(input)
      accept(changed)
      const script = compile(text)
      if (!script) return JSON.stringify({ missing: true })
      const argument = { ...helpers, ...data }
      if (shared) argument[shared] = record
      else
        for (const key of Object.keys(values)) {
          if (key in argument) continue
          watch(key)
          argument[key] = values[key]
        }
      const result = script(argument)
      const waits = typeof result?.then === 'function'
      if (waits)
        result.then(
          () => call('settled')(id, true),
          () => call('settled')(id, false),
        )
      return JSON.stringify({ waits, holds: !!result, changed: changes() })
    },
    /** What a script waits for has come. */
    settle(input) {
      const { id, value, failed, changed } = JSON.parse(input)
      accept(changed)
      const [resolve, reject] = waiting.get(id) ?? []
      waiting.delete(id)
      if (failed === undefined) resolve?.(value)
      else reject?.(failed)
      return '{}'
    },
    /** What scripts have changed since the last crossing. */
    collect: () => JSON.stringify({ changed: changes() }),
    matches(input) {
      const { pattern, value } = JSON.parse(input)
      return JSON.stringify(new RegExp(pattern).test(value))
    },
  }
}
