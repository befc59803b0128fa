/**
 * The key of an item with a programme, such as a recording; undefined for others. Recordings of one channel have the
 * same id, so the id isn't enough.
 */
export function programKeyOf(entry: unknown): string | undefined {
  const { _id, program } = entry as { _id?: string; program?: { i?: string; s?: number } | null }
  return program ? `${_id}:${program.i ?? program.s}` : undefined
}
