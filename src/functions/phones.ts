/** Eleven digits, the first a 1. */
export const isPhoneNumber = (text: string) => /^1[0-9]{10}$/.test(text)

/** The digits of a number that may have been pasted with its country and blanks. */
export const digitsIn = (text: string) => text.replace(/^\s*\+86/, '').replace(/\D/g, '')

/** Hides the middle of a phone number; anything shorter is shown as it is. */
export const GetMobile = (text: string | null | undefined) =>
  (text ?? '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
