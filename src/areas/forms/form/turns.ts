/** Whoever asks for something lately counts; an answer to an earlier question doesn't. */
export function turnsOf() {
  const turns = new WeakMap<object, number>()
  return (asker: object) => {
    const own = (turns.get(asker) ?? 0) + 1
    turns.set(asker, own)
    return () => turns.get(asker) === own
  }
}
