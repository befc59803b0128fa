/** Tells apart the recordings of one channel, which have the same id. */
export function programKeyOf(entry: unknown): string | undefined {
  const { _id, program } = entry as { _id?: string; program?: { i?: string; s?: number } | null }
  return program ? `${_id}:${program.i ?? program.s}` : undefined
}
