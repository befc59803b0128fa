// Remembers the two channels that were played last, between which the last-channel key switches.
export type SourceEntry<Data> = { id: string; data: Data }

export function createSourceHistory<Data>() {
  let previous: SourceEntry<Data> | undefined
  let current: SourceEntry<Data> | undefined
  return {
    recordSourceChange(entry: SourceEntry<Data>): void {
      if (current?.id !== entry.id) [previous, current] = [current, entry]
    },
    /** Returns the previous channel, which then counts as the current one. */
    getPreviousSource(): SourceEntry<Data> | undefined {
      if (!previous) return undefined
      ;[previous, current] = [current, previous]
      return current
    },
  }
}
