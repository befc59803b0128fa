// The application's event bus, for events that no store keeps as state. Handlers run synchronously inside `emit`;
// nothing is queued or replayed.

// The payload's type depends on the event, so each handler declares that of its own event.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Handler = (payload: any) => void

const subscriptions = new Map<string, Map<string, Handler>>()

// A counter, because some browsers generate random UUIDs only on secure pages.
let subscriptionCount = 0

export const Event = {
  subscribe(name: string, handler: Handler): () => void {
    if (!name) throw new Error('Event name cannot be empty or null')
    if (!handler) throw new Error('A callback must be registered for subscription')
    subscriptionCount += 1
    const key = String(subscriptionCount)
    const handlers = subscriptions.get(name) ?? new Map<string, Handler>()
    subscriptions.set(name, handlers.set(key, handler))
    return () => Event.destroy(name, key)
  },

  // A handler that throws, or that an earlier handler removed, ends the emission: later handlers aren't called.
  emit(name: string, payload: unknown = {}): true {
    if (!name) throw new Error('An event name is required for emission.')
    const handlers = subscriptions.get(name)
    if (!handlers) return true
    for (const key of [...handlers.keys()]) {
      const handler = handlers.get(key)
      if (!handler) break
      try {
        handler(payload)
      } catch (error) {
        if (import.meta.env?.DEV) console.warn(`A handler of "${name}" failed`, error)
        break
      }
    }
    return true
  },

  destroy(name: string, key: string): void {
    subscriptions.get(name)?.delete(key)
  },
}
