// Holds new pictures back while a held key races through a page: the focus needs the machine more than they do.
const waiting = new Set<() => void>()
let isPaused = false

export const imageLoadGate = {
  isPaused: (): boolean => isPaused,

  pause(): void {
    isPaused = true
  },

  resume(): void {
    if (!isPaused) return
    isPaused = false
    const listeners = [...waiting]
    waiting.clear()
    for (const listener of listeners) listener()
  },

  /** Tells of the next resume only. Returns what removes the listener. */
  subscribeResume(listener: () => void): () => void {
    waiting.add(listener)
    return () => {
      waiting.delete(listener)
    }
  },
}
