// The application's event bus: it carries what happens, as the stores carry what is.
// Handlers run at once, inside the call that emits; nothing is queued or replayed.

// What events carry differs by name, and each handler names what its own event carries.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Handler = (payload: any) => void

const subscriptions = new Map<string, Map<string, Handler>>()

// Random identifiers would need a secure page in some browsers; a count is as unique.
let made = 0

export const Event = {
  subscribe(name: string, handler: Handler): () => void {
    if (!name) throw new Error('Event name cannot be empty or null')
    if (!handler) throw new Error('A callback must be registered for subscription')
    made += 1
    const key = String(made)
    const handlers = subscriptions.get(name) ?? new Map<string, Handler>()
    subscriptions.set(name, handlers.set(key, handler))
    return () => Event.destroy(name, key)
  },

  // A handler that throws, or that was removed by an earlier one, ends this emission; the emitter isn't told.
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
