import dayjs from 'dayjs'
import { fixed } from '@/components/form/NumberBox/numbers'
import { kindNamed } from '@/components/Qv/kinds'
import type { FormField } from '@/utils/api/formConf'

type Token = string | { __vModel__: string }
/** A number, a field, or an operator; "±" turns the sign of the one operand behind it. */
type Step = number | Exclude<Token, string> | Operator
type Operator = '+' | '-' | '×' | '÷' | '±'

const ranks: Record<string, number | undefined> = { '+': 1, '-': 1, '×': 2, '÷': 2, '±': 3 }

/** Digits come one by one: "1", "2", ".", "5" are 12.5. */
function joinDigits(formula: readonly Token[]): Token[] {
  const joined: Token[] = []
  let inNumber = false
  for (const token of formula) {
    const digit = typeof token === 'string' && /^[\d.]$/.test(token)
    if (digit && inNumber) joined.push(String(joined.pop()) + token)
    else joined.push(token)
    inNumber = digit
  }
  return joined
}

/** Puts a formula into the order in which it is worked out: each operator behind its operands. */
function toRPN(formula: readonly Token[]): Step[] {
  const output: Step[] = []
  const waiting: string[] = []
  const finish = (until: (operator: string) => boolean) => {
    while (waiting.length && !until(waiting.at(-1)!)) output.push(waiting.pop() as Operator)
  }
  /** A number or a field may come next, so a minus stands in front of it. */
  let open = true
  for (const token of joinDigits(formula)) {
    if (typeof token !== 'string') output.push(token)
    else if (token === '(') waiting.push(token)
    else if (token === ')') {
      finish((operator) => operator === '(')
      waiting.pop()
    } else if (ranks[token]) {
      const operator = open && token === '-' ? '±' : token
      if (operator !== '±') finish((top) => top === '(' || ranks[top]! < ranks[operator]!)
      waiting.push(operator)
    } else output.push(Number(token))
    open = typeof token === 'string' && (token === '(' || !!ranks[token])
  }
  finish(() => false)
  return output
}

/** Works a formula out. What a field counts is told by its owner. */
function calcRPN(steps: readonly Step[], valueOf: (field: string) => number): number {
  const stack: number[] = []
  for (const step of steps) {
    if (typeof step === 'number') stack.push(step)
    else if (typeof step === 'object') stack.push(valueOf(step.__vModel__))
    else {
      const right = stack.pop() ?? NaN
      if (step === '±') {
        stack.push(-right)
        continue
      }
      const left = stack.pop() ?? NaN
      stack.push(
        step === '+'
          ? left + right
          : step === '-'
            ? left - right
            : step === '×'
              ? left * right
              : left / right,
      )
    }
  }
  return stack[0] ?? NaN
}

const minute = 60_000
const units: Record<string, number | undefined> = {
  分: minute,
  时: 60 * minute,
  天: 24 * 60 * minute,
  月: 30 * 24 * 60 * minute,
  年: 365 * 24 * 60 * minute,
}

/** A moment in milliseconds, also one of the day. A number stays one. */
export function momentOf(value: unknown): number {
  const text = String(value)
  const [, hours, minutes, seconds = 0] = /^(\d{1,2}):(\d{2})(?::(\d{2}))?$/.exec(text) ?? []
  if (hours) return ((Number(hours) * 60 + Number(minutes)) * 60 + Number(seconds)) * 1000
  if (/^\d{4}-/.test(text)) return dayjs(text.replaceAll('-', '/')).valueOf()
  return Number(text)
}

/**
 * The result of a field with a formula: a number with its `precision`, or null when there is none. `read` gives the
 * kind and the values of a field; of a table's column there are several, which add up.
 */
export function calculate(
  { __config__: { qvKey }, expression = [], addonAfter = '', precision = 0 }: FormField,
  read: (field: string) => { kind?: string; values: readonly unknown[] },
): number | null {
  const unit = qvKey === 'dateCalculate' ? (units[addonAfter] ?? NaN) : undefined
  const result = calcRPN(toRPN(expression), (field) => {
    const { kind = '', values } = read(field)
    const filled = values.filter((value) => value || value === 0)
    if (unit === undefined || !kindNamed(kind).isMoment)
      return filled.reduce<number>((sum, value) => sum + Number(value), 0)
    // Without its end, a span has no length yet.
    return filled.length ? filled.reduce<number>((sum, value) => sum + momentOf(value) / unit, 0) : NaN
  })
  return Number.isFinite(result + (unit ?? 0)) ? Number(fixed(result, precision)) : null
}
