/** A unique key for entries that only have the id of their channel: recordings, and results of the guide's filter. */
export function programKeyOf(entry: unknown): string | undefined {
  const { _id, program } = entry as { _id?: string; program?: { i?: string; s?: number } | null }
  return program ? `${_id}:${program.i ?? program.s}` : undefined
}
