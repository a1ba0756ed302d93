const alphabet = '0123456789ABCDEFGHJKLMNPQRTUWXY'

/** The last character of a unified social credit code (GB 32100), by the 17 before it; none when they can't be. */
export function checkCharacter(start: string): string | undefined {
  let [sum, weight] = [0, 1]
  for (const character of start) {
    const value = alphabet.indexOf(character)
    if (value < 0) return undefined
    sum += value * weight
    weight = (weight * 3) % 31
  }
  return alphabet[(31 - (sum % 31)) % 31]
}

/** A code as it is written: in capitals, without the blanks that come along with a copied one. */
export const creditCodeIn = (text: string) => text.replace(/\s/g, '').toUpperCase().slice(0, 18)

/** Whether a text is a unified social credit code. */
export const isCreditCode = (code: string) =>
  /^\w{2}\d{6}\w{10}$/.test(code) && checkCharacter(code.slice(0, -1)) === code.at(-1)
