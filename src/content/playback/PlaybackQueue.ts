// What a player goes through: entries in play order, one of them current. What can't play now (not downloaded, and no
// connection) is skipped; whether it can is asked anew each time.

export type PlaybackQueueEntry<Item = unknown> = {
  id: string
  item: Item
  /** The series, album, playlist ... that it belongs to. */
  parentId?: string
  seasonIndex?: number
  /** The place in the list that the queue was made from; of an episode, in its season. */
  originalIndex: number
}

export class PlaybackQueue<Item = unknown> {
  private order: PlaybackQueueEntry<Item>[]
  private currentIdx: number

  constructor(
    entries: readonly PlaybackQueueEntry<Item>[],
    currentId: string | undefined,
    // Whether next and previous go on past the ends.
    private config: { wrap: boolean },
    private readonly isPlayable: (entry: PlaybackQueueEntry) => boolean,
  ) {
    this.order = [...entries]
    this.currentIdx = this.placeOf(currentId)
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

  // These three make what they find current.
  jumpTo(id: string) {
    const entry = this.peekById(id)
    return this.moveTo(entry ? this.order.indexOf(entry) : -1)
  }

  nextPlayable() {
    return this.moveTo(this.search(1))
  }

  previousPlayable() {
    return this.moveTo(this.search(-1))
  }

  // The current entry stays current. Nothing changes unless the ids name every entry.
  setOrder(ids: readonly string[]): void {
    const byId = new Map(this.order.map(entry => [entry.id, entry]))
    const order = ids.flatMap(id => byId.get(id) ?? [])
    if (order.length !== this.order.length) return
    const currentId = this.current()?.id
    this.order = order
    this.currentIdx = this.placeOf(currentId)
  }

  /** Takes over what a fuller queue of the same list holds. The current entry stays current. */
  growTo({ order }: PlaybackQueue<Item>): void {
    const currentId = this.current()?.id
    if (!order.some(({ id }) => id === currentId)) return
    this.order = order
    this.currentIdx = this.placeOf(currentId)
  }

  private placeOf(id: string | undefined): number {
    const place = this.order.findIndex(entry => entry.id === id)
    return Math.max(place, 0)
  }

  private moveTo(place: number) {
    if (place >= 0) this.currentIdx = place
    return this.order[place]
  }

  // The place of the nearest other entry that can play, or -1.
  private search(direction: 1 | -1): number {
    const count = this.order.length
    for (let step = 1; step < count; step++) {
      const place = this.currentIdx + direction * step
      if (!this.config.wrap && (place < 0 || place >= count)) return -1
      const within = (place + count) % count
      if (this.isPlayable(this.order[within]!)) return within
    }
    return -1
  }
}
