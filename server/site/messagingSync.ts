/** Whether something changed since a sync stamp in Unix seconds. Better twice than never. */
export const since = (time: number, stamp: number) => time >= (stamp - 1) * 1000

/** The two stamps of a sync: the last time that rows came, and that deletions came. */
export function stampsOf(timerange: unknown): [updated: number, deleted: number] {
  const [updated = 0, deleted = 0] = String(timerange ?? '')
    .split(',')
    .map(Number)
  return [updated || 0, deleted || 0]
}
