// How far the current screen is scrolled, for menus and bars that hide on the way down. Screens report their offset.
import { createListeners } from '../../host/listeners'

export type ScrollDirection = 'idle' | 'down' | 'up'

/** The least travel from the turning point that counts as a new direction. */
const THRESHOLD = 50
const CONFIRMATION_MS = 50
const AT_TOP_LIMIT = 10

const directionListeners = createListeners<[{ direction: ScrollDirection; y: number }]>()
const atTopListeners = createListeners<[boolean]>()
const scrollToTopListeners = createListeners()

let direction: ScrollDirection = 'idle'
let isAtTop = true
let lastY = 0
let turningPoint = 0
let unconfirmed: { direction: ScrollDirection; timer: ReturnType<typeof setTimeout> } | undefined
let isBaselineWanted = false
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

function dropUnconfirmed(): void {
  clearTimeout(unconfirmed?.timer)
  unconfirmed = undefined
}

function startFrom(y: number): void {
  dropUnconfirmed()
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
    if (isBaselineWanted) {
      isBaselineWanted = false
      lastY = turningPoint = y
      return
    }
    if (y === lastY) return
    const observed = y <= 0 ? 'idle' : y > lastY ? 'down' : 'up'
    lastY = y
    if (observed === direction) {
      turningPoint = y
      dropUnconfirmed()
    } else if (Math.abs(y - turningPoint) >= THRESHOLD && observed !== unconfirmed?.direction) {
      dropUnconfirmed()
      const confirm = () => {
        unconfirmed = undefined
        // A quick scroll has gone on meanwhile.
        turningPoint = lastY
        setDirection(observed, y)
      }
      unconfirmed = { direction: observed, timer: setTimeout(confirm, CONFIRMATION_MS) }
    }
  },

  /** An offset that the application scrolled to by itself: no direction of the viewer's. */
  reportProgrammatic(y: number): void {
    setAtTop(y <= AT_TOP_LIMIT)
    isBaselineWanted = true
    startFrom(y)
  },

  /** The viewer has gone to a bar that may be hidden: it shows until the page scrolls down again. */
  showBars: () => startFrom(lastY),

  /** Another screen begins, at its top. */
  reset(): void {
    isBaselineWanted = false
    startFrom(0)
    setAtTop(true)
  },

  /** Asks the screen in front to scroll to its top. Several requests of one moment count as one. */
  requestScrollToTop(): void {
    clearTimeout(scrollToTopTimer)
    scrollToTopTimer = setTimeout(scrollToTopListeners.emit)
  },
}
