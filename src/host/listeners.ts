/**
 * Those who want to hear of something. `hear` asks the browser for its events; it runs with the first listener, so that
 * the module also loads where there is no window.
 */
export function createListeners<News extends unknown[]>(hear?: (page: Window) => void) {
  const entries = new Set<{ listener: (...news: News) => void }>()
  let hearing = false
  return {
    add(listener: (...news: News) => void): () => void {
      if (!hearing && typeof window !== 'undefined') {
        hearing = true
        hear?.(window)
      }
      const entry = { listener }
      entries.add(entry)
      return () => {
        entries.delete(entry)
      }
    },
    /** Who leaves meanwhile is told no more; who joins meanwhile is not told yet. */
    emit(...news: News): void {
      for (const entry of [...entries]) if (entries.has(entry)) entry.listener(...news)
    },
  }
}
