/** Recordings and the finds of the guide's filter have their channel's id: their programme tells them apart. */
export function programKeyOf(entry: unknown): string | undefined {
  const { _id, program } = entry as { _id?: string; program?: { i?: string; s?: number } | null }
  return program ? `${_id}:${program.i ?? program.s}` : undefined
}
