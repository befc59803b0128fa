/**
 * `subscribe` registers with the browser when the first listener is added, because modules may load where there is no
 * window.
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
    /** A listener that is removed meanwhile isn't called any more, and one that is added meanwhile isn't called yet. */
    emit(...args: Args): void {
      for (const entry of [...entries]) if (entries.has(entry)) entry.listener(...args)
    },
  }
}
