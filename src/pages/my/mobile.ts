/** Hides the middle of a phone number; anything shorter is shown as it is. */
export const GetMobile = (mobile = '') => mobile.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
