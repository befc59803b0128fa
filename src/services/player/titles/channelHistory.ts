// Remembers the last two channels or audio sources, between which the last-channel key switches.
export type ChannelHistoryEntry<Data> = { id: string; data: Data }

export function createChannelHistory<Data>() {
  let previous: ChannelHistoryEntry<Data> | undefined
  let current: ChannelHistoryEntry<Data> | undefined
  return {
    recordSourceChange(entry: ChannelHistoryEntry<Data>): void {
      if (current?.id !== entry.id) [previous, current] = [current, entry]
    },
    /** Returns the previous entry, which then counts as the current one. */
    getPreviousSource(): ChannelHistoryEntry<Data> | undefined {
      if (!previous) return undefined
      ;[previous, current] = [current, previous]
      return current
    },
  }
}
