// Tracks the scroll direction of the current page, for whatever hides when the viewer scrolls down.
import { createListeners } from '../../host/listeners'

export type ScrollDirection = 'idle' | 'down' | 'up'

/** The minimum distance from the turning point after which a new direction counts. */
const THRESHOLD = 50
const CONFIRMATION_MS = 50
const AT_TOP_LIMIT = 10
/** The distance that `reportRow` reports for each row. */
const ROW_DISTANCE = 100

const directionListeners = createListeners<[{ direction: ScrollDirection; y: number }]>()
const atTopListeners = createListeners<[boolean]>()
const scrollToTopListeners = createListeners()

let direction: ScrollDirection = 'idle'
let isAtTop = true
let lastY = 0
let turningPoint = 0
let pendingDirection: { direction: ScrollDirection; timer: ReturnType<typeof setTimeout> } | undefined
let isNextOffsetBaseline = false
let scrollToTopTimer: ReturnType<typeof setTimeout> | undefined

function setDirection(next: ScrollDirection, y: number): void {
  if (next === direction) return
  direction = next
  directionListeners.emit({ direction, y })
}

function setAtTop(next: boolean): void {
  if (next === isAtTop) return
  isAtTop = next
  atTopListeners.emit(isAtTop)
}

function cancelPendingDirection(): void {
  clearTimeout(pendingDirection?.timer)
  pendingDirection = undefined
}

function startFrom(y: number): void {
  cancelPendingDirection()
  lastY = turningPoint = y
  setDirection('idle', y)
}

export const scrollTracker = {
  getDirection: () => direction,
  getAtTop: () => isAtTop,
  addListener: directionListeners.add,
  addAtTopListener: atTopListeners.add,
  addScrollToTopListener: scrollToTopListeners.add,

  report(y: number): void {
    setAtTop(y <= AT_TOP_LIMIT)
    if (isNextOffsetBaseline) {
      isNextOffsetBaseline = false
      lastY = turningPoint = y
      return
    }
    if (y === lastY) return
    const observed = y <= 0 ? 'idle' : y > lastY ? 'down' : 'up'
    lastY = y
    if (observed === direction) {
      turningPoint = y
      cancelPendingDirection()
    } else if (Math.abs(y - turningPoint) >= THRESHOLD && observed !== pendingDirection?.direction) {
      cancelPendingDirection()
      const confirm = () => {
        pendingDirection = undefined
        // The viewer may have scrolled on during the confirmation delay.
        turningPoint = lastY
        setDirection(observed, y)
      }
      pendingDirection = { direction: observed, timer: setTimeout(confirm, CONFIRMATION_MS) }
    }
  },

  /** For a television's page that reports its focused row in place of its scroll offset. */
  reportRow: (row: number) => scrollTracker.report(row * ROW_DISTANCE),

  /** Reports an offset to which the application itself scrolls. */
  reportProgrammatic(y: number): void {
    setAtTop(y <= AT_TOP_LIMIT)
    isNextOffsetBaseline = true
    startFrom(y)
  },

  /** Reports by how much the page has followed its moved content, so that this doesn't count as scrolling. */
  reportShift(distance: number): void {
    lastY += distance
    turningPoint += distance
  },

  /** Shows the bars that the current scroll direction has hidden, by ending that direction. */
  showBars: () => startFrom(lastY),

  /** Forgets the scroll offset and the direction. */
  reset(): void {
    isNextOffsetBaseline = false
    startFrom(0)
    setAtTop(true)
  },

  /** Several requests in the same task count as one. */
  requestScrollToTop(): void {
    clearTimeout(scrollToTopTimer)
    scrollToTopTimer = setTimeout(scrollToTopListeners.emit)
  },
}
