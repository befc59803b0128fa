// Delays the loading of tile images on televisions: while the up or down key is held, and in rows far from the
// viewport.

/** The delay before less urgent work begins, such as loading the images of rows outside the screen. */
export const IDLE_MS = 400

type Row = { isFar: boolean }

const waiting = new Map<() => void, Row | undefined>()
let isPaused = false
let idleTimer: ReturnType<typeof setTimeout> | undefined

function release(isIdle: boolean): void {
  if (isPaused) return
  for (const [listener, row] of [...waiting]) {
    if (row?.isFar && !isIdle) continue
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

  /** Loads the waiting images, except those of far rows, unless loading is paused. */
  releaseVisible: (): void => release(false),

  /** Like `releaseVisible`, but for all rows, and only once `IDLE_MS` have passed without another call. */
  releaseWhenIdle(): void {
    clearTimeout(idleTimer)
    idleTimer = setTimeout(() => {
      idleTimer = undefined
      release(true)
    }, IDLE_MS)
  },

  /** Calls the listener once, when the images of its row are released. */
  subscribeResume(listener: () => void, row?: Row): () => void {
    waiting.set(listener, row)
    if (!idleTimer) imageLoadGate.releaseWhenIdle()
    return () => {
      waiting.delete(listener)
    }
  },
}
