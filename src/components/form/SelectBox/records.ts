/** A field of an option that came as a server's record. Texts stand for themselves. */
export const read = (record: string | object, field: string): unknown =>
  typeof record === 'string' ? record : (record as Record<string, unknown>)[field]
