// Delays the loading of images while the device is busy moving the focus: of all images while the up or down key is
// held, and of images in rows outside the screen until the viewer pauses.

/**
 * The viewer has paused if no key was pressed for this long. Two presses of a viewer who keeps moving are closer
 * together.
 */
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

  /** Loads the images of visible rows. Called when rows have scrolled into view. */
  releaseVisible: (): void => release(false),

  /**
   * Called when the viewer moves the focus. Images outside the screen then wait until the viewer has paused for
   * `IDLE_MS`.
   */
  releaseWhenIdle(): void {
    clearTimeout(idleTimer)
    idleTimer = setTimeout(() => {
      idleTimer = undefined
      release(true)
    }, IDLE_MS)
  },

  /** Calls the listener once, as soon as images of that row may load. Returns a function that removes the listener. */
  subscribeResume(listener: () => void, row?: Row): () => void {
    waiting.set(listener, row)
    if (!idleTimer) imageLoadGate.releaseWhenIdle()
    return () => {
      waiting.delete(listener)
    }
  },
}
