const chinese = /^[\u4e00-\u9fa5]{2}$/

/** What stands for a person without a picture: one Chinese character, or two of anything else. */
export function initialsOf(nickname?: string | null): string {
  const two = [...(nickname ?? '')].slice(0, 2).join('')
  return chinese.test(two) ? two[0]! : two
}

/** Addresses that end so stand for "no picture". */
export const hasPicture = (address?: string | null): address is string =>
  Boolean(address) && !/\/avatar\.png$/i.test(String(address))
