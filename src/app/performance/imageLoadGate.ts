// Holds new pictures back while the focus needs the machine more than they do: all of them while a key races through a
// page, and those of rows out of sight until the viewer rests.

/** Longer than between two presses of a viewer who walks on. */
export const IDLE_MS = 400

type Row = { isFar: boolean }

const waiting = new Map<() => void, Row | undefined>()
let isPaused = false
let resting: ReturnType<typeof setTimeout> | undefined

function release(isAtRest: boolean): void {
  if (isPaused) return
  for (const [listener, row] of [...waiting]) {
    if (row?.isFar && !isAtRest) continue
    waiting.delete(listener)
    listener()
  }
}

export const imageLoadGate = {
  isPaused: (): boolean => isPaused,

  pause(): void {
    isPaused = true
  },

  resume(): void {
    if (!isPaused) return
    isPaused = false
    release(false)
    imageLoadGate.releaseWhenIdle()
  },

  /** Rows have come into sight. */
  releaseVisible: (): void => release(false),

  /** The viewer moves: what is out of sight waits for a longer pause. */
  releaseWhenIdle(): void {
    clearTimeout(resting)
    resting = setTimeout(() => {
      resting = undefined
      release(true)
    }, IDLE_MS)
  },

  /** Tells once, as soon as a picture of that row may be asked for. Returns what removes the listener. */
  subscribeResume(listener: () => void, row?: Row): () => void {
    waiting.set(listener, row)
    if (!resting) imageLoadGate.releaseWhenIdle()
    return () => {
      waiting.delete(listener)
    }
  },
}
