import type { InjectionKey } from 'vue'

/**
 * A field, whether it is as it should be, and what to say if not: at its row, and as the toast where that says
 * something else.
 */
export type Rule = readonly [field: string, holds: boolean, message: string, toast?: string]

/** What a `FormRow` asks the form that it stands in. */
export interface FormContext {
  /** What is wrong with a field, once the person has left it or tried to send the form. */
  mistakeIn(field: string): string | undefined
  leave(field: string): void
  /** Asks for the time of the component: nothing is sent while there is an answer, which is said instead. */
  holdBack(reason: () => string | undefined): void
}

export const formContext: InjectionKey<FormContext> = Symbol('form')

/** What the row around a control asks for: the title of the sheet that the control opens. */
export const rowLabel: InjectionKey<() => string> = Symbol('row')
