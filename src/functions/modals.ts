import { modal, reasonOf, toast, type ModalInput } from '@/platform/feedback'
import { isCalledOff, isLost } from '@/platform/network'
import { refreshPages } from '@/platform/pages'

/** The plan store's own failures are no words for people. */
const sentences: Record<string, string> = {
  'Return error': '服务器的答复有误，请稍后再试',
  'Unknown error': '操作失败，请稍后再试',
  'Parameter error': '操作失败，请稍后再试',
  Loading: '正在加载，请稍后再试',
}
const forPeople = (text: string) => sentences[text] ?? text

/** Why something failed, in words for people: for a page that shows it by itself. */
export const whyOf = (failure: unknown, otherwise?: string) => forPeople(reasonOf(failure, otherwise))

/**
 * The same for a message of its own: none, where nobody waits for the answer any more. A lost answer is no failure: who
 * takes it for one does it twice.
 */
export function toldOf(failure: unknown, otherwise?: string): string | false {
  if (isLost(failure)) return '没有收到答复，可能已经成功'
  return !isCalledOff(failure) && whyOf(failure, otherwise)
}

type Attempt = (value: string) => unknown

export interface ModalConfig {
  title?: string
  content?: string
  okText?: string
  cancelText?: string
  /**
   * Runs when the person confirms. The question stays while a promise is pending and after it failed. A text that it
   * gives is shown as its success.
   */
  onOk?: Attempt
  onCancel?: () => unknown
  /** A tap beside the question closes it too. */
  closable?: boolean
}

export interface InputConfig extends ModalConfig, Pick<ModalInput, 'value' | 'placeholder' | 'type'> {
  /** Says what speaks against a text. The question stays then, and `onOk` doesn't run. */
  check?: (value: string) => string | undefined
  /** More of the field, such as several lines or a greatest length. */
  inputProps?: Pick<ModalInput, 'rows' | 'maxlength'>
}

type Description = ModalConfig | string | false

const configOf = (description: Exclude<Description, false>): ModalConfig =>
  typeof description === 'string' ? { content: description } : description

const say = (text: string | false) => void (text && toast(forPeople(text), { duration: 2000 }))

export const messageSuccess = say
export const messageWarning = say
export const messageError = say

const attempt = (onOk?: Attempt) => async (value: string) => {
  try {
    const told = await onOk?.(value)
    if (typeof told === 'string') messageSuccess(told)
  } catch (failure) {
    if (isLost(failure)) refreshPages()
    throw toldOf(failure) || failure
  }
}

async function ask({ okText, cancelText, onOk, onCancel, ...config }: ModalConfig, input?: ModalInput) {
  const { confirmed } = await modal({
    ...config,
    confirmText: okText,
    cancelText,
    input,
    confirm: attempt(onOk),
  })
  if (!confirmed) await onCancel?.()
  return confirmed
}

/** Asks a question; answers whether it was confirmed. */
export const modalConfirm = (description: Exclude<Description, false>): Promise<boolean> =>
  ask({ title: '温馨提示', ...configOf(description) })

/** Asks for a text, which goes to `onOk`. */
export function modalInput(description: InputConfig | string): Promise<boolean> {
  const config = typeof description === 'string' ? { title: description } : description
  const { value, placeholder, type, inputProps, check, ...rest } = config
  const onOk = (text: string) => {
    const wrong = check?.(text)
    if (wrong) throw wrong
    return rest.onOk?.(text)
  }
  return ask({ ...rest, onOk }, { value, placeholder, type, ...inputProps })
}

async function tell(title: string, description: Description, delay: number) {
  if (description === false) return
  if (delay > 0) await new Promise((resolve) => setTimeout(resolve, delay))
  const { okText, onOk, content = '', ...config } = configOf(description)
  await modal({
    title,
    ...config,
    content: forPeople(content),
    confirmText: okText,
    showCancel: false,
    confirm: attempt(onOk),
  })
}

/** Tells a failure. `false` tells nothing. */
export const modalError = (description: Description, delay = 0) => tell('温馨提示', description, delay)

/** Tells a warning. `false` tells nothing. */
export const modalWarning = (description: Description, delay = 0) => tell('提示', description, delay)
