/**
 * A set of listeners for one kind of event. `subscribe` registers with the browser; it is called when the first
 * listener is added, so that modules can also be loaded where there is no window.
 */
export function createListeners<Args extends unknown[]>(subscribe?: (page: Window) => void) {
  const entries = new Set<{ listener: (...args: Args) => void }>()
  let isSubscribed = false
  return {
    add(listener: (...args: Args) => void): () => void {
      if (!isSubscribed && typeof window !== 'undefined') {
        isSubscribed = true
        subscribe?.(window)
      }
      const entry = { listener }
      entries.add(entry)
      return () => {
        entries.delete(entry)
      }
    },
    /**
     * Calls all listeners. One that is removed meanwhile isn't called any more, and one that is added meanwhile is
     * called only for the next event.
     */
    emit(...args: Args): void {
      for (const entry of [...entries]) if (entries.has(entry)) entry.listener(...args)
    },
  }
}
