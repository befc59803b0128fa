// Which rows of a page draw the pictures of their tiles: those around the one that has the focus.
import { createContext, startTransition, useContext, useEffect, useState } from 'react'

const HYDRATE_RADIUS = 2
/** Rows between the two distances stay as they are, so that a step back and forth loads nothing anew. */
const DEHYDRATE_RADIUS = 4
const SETTLE_MS = 250

export class RailHydrationStore {
  #hydrated = new Set<number>()
  #listeners = new Map<number, Set<() => void>>()
  #waiting: ReturnType<typeof setTimeout> | undefined

  constructor(
    private readonly rowCount: number,
    focusedIndex = 0,
  ) {
    this.#applyWindow(Math.max(0, Math.min(focusedIndex, rowCount - 1)))
  }

  isHydrated(row: number): boolean {
    return this.#hydrated.has(row)
  }

  /** `later`: a held key passes many rows, and only where it rests counts. */
  onRailFocused(row: number, later = false): void {
    clearTimeout(this.#waiting)
    if (later) this.#waiting = setTimeout(() => this.#applyWindow(row), SETTLE_MS)
    else this.#applyWindow(row)
  }

  subscribe(row: number, listener: () => void): () => void {
    const listeners = this.#listeners.get(row) ?? new Set()
    this.#listeners.set(row, listeners.add(listener))
    return () => {
      listeners.delete(listener)
    }
  }

  destroy(): void {
    clearTimeout(this.#waiting)
    this.#listeners.clear()
  }

  #applyWindow(focused: number): void {
    const changed: number[] = []
    for (let row = 0; row < this.rowCount; row++) {
      const distance = Math.abs(row - focused)
      const isHydrated = this.#hydrated.has(row)
      if (distance <= HYDRATE_RADIUS && !isHydrated) this.#hydrated.add(row)
      else if (distance > DEHYDRATE_RADIUS && isHydrated) this.#hydrated.delete(row)
      else continue
      changed.push(row)
    }
    for (const row of changed) for (const listener of this.#listeners.get(row) ?? []) listener()
  }
}

const RailHydrationContext = createContext<RailHydrationStore | null>(null)

/** Without a store, every rail below draws all that it has. */
export const RailHydrationProvider = RailHydrationContext.Provider

/** `null`: nobody decides for this rail. */
export function useRailHydration(row: number | undefined): boolean | null {
  const store = useContext(RailHydrationContext)
  const read = () => (store && row !== undefined ? store.isHydrated(row) : null)
  const [isHydrated, setHydrated] = useState(read)
  useEffect(() => {
    // Pictures may wait for a pause between two key presses.
    const update = () => startTransition(() => setHydrated(read))
    update()
    return store && row !== undefined ? store.subscribe(row, update) : undefined
  }, [store, row])
  return isHydrated
}
