// The queue of a player: entries in play order, one of them current. Entries that can't play now are skipped.

export type PlaybackQueueEntry<Item = unknown> = {
  id: string
  item: Item
  /** The collection to which the entry belongs, such as an album. */
  parentId?: string
  seasonIndex?: number
  /** The index in the list from which the queue was built. For an episode of a series: the index in its season. */
  originalIndex: number
}

export class PlaybackQueue<Item = unknown> {
  private order: PlaybackQueueEntry<Item>[]
  private currentIdx: number

  constructor(
    entries: readonly PlaybackQueueEntry<Item>[],
    currentId: string | undefined,
    // Whether the first entry follows the last one.
    private config: { wrap: boolean },
    private readonly isPlayable: (entry: PlaybackQueueEntry) => boolean,
  ) {
    this.order = [...entries]
    this.currentIdx = this.indexOfId(currentId)
  }

  current() {
    return this.order[this.currentIdx]
  }

  entries() {
    return this.order.map(entry => ({ ...entry, playable: this.isPlayable(entry) }))
  }

  isWrapping() {
    return this.config.wrap
  }

  setWrap(wrap: boolean): void {
    this.config = { wrap }
  }

  peekById(id: string) {
    const entry = this.order.find(one => one.id === id)
    return entry && this.isPlayable(entry) ? entry : undefined
  }

  peekNextPlayable() {
    return this.order[this.search(1)]
  }

  peekPreviousPlayable() {
    return this.order[this.search(-1)]
  }

  firstPlayable() {
    return this.order.find(this.isPlayable)
  }

  lastPlayable() {
    return [...this.order].reverse().find(this.isPlayable)
  }

  // Makes an entry the current one, unless it can't play now.
  jumpTo(id: string) {
    const entry = this.peekById(id)
    if (entry) this.currentIdx = this.order.indexOf(entry)
    return entry
  }

  // Sorts the entries like `ids`, which must contain all of them. The current entry stays current.
  setOrder(ids: readonly string[]): void {
    const byId = new Map(this.order.map(entry => [entry.id, entry]))
    const order = ids.flatMap(id => byId.get(id) ?? [])
    if (order.length !== this.order.length) return
    const currentId = this.current()?.id
    this.order = order
    this.currentIdx = this.indexOfId(currentId)
  }

  /** Replaces the entries by those of a longer queue of the same list. The current entry stays current. */
  replaceEntries({ order }: PlaybackQueue<Item>): void {
    const currentId = this.current()?.id
    if (!order.some(({ id }) => id === currentId)) return
    this.order = order
    this.currentIdx = this.indexOfId(currentId)
  }

  private indexOfId(id: string | undefined): number {
    const index = this.order.findIndex(entry => entry.id === id)
    return Math.max(index, 0)
  }

  // The index of the nearest other entry in this direction that can play, or -1.
  private search(direction: 1 | -1): number {
    const count = this.order.length
    for (let step = 1; step < count; step++) {
      const index = this.currentIdx + direction * step
      if (!this.config.wrap && (index < 0 || index >= count)) return -1
      const wrappedIndex = (index + count) % count
      if (this.isPlayable(this.order[wrappedIndex]!)) return wrappedIndex
    }
    return -1
  }
}
