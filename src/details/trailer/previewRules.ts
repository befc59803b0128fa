// Rules for pausing and resuming the trailer behind a page.
import type { ForegroundState } from '../../host/appState'

/** In design units. The distance between them keeps the trailer from flickering near one threshold. */
export const TRAILER_PAUSE_SCROLL_THRESHOLD = 200
export const TRAILER_RESUME_SCROLL_THRESHOLD = 10

/** Whether the page counts as scrolled away at `y`. */
export const resolveScrollPauseState = (isAway: boolean, y: number, pauseAt: number, resumeAt: number): boolean =>
  isAway ? y > resumeAt : y >= pauseAt

export const shouldResumeTrailerOnForeground = (
  state: ForegroundState,
  isFullTrailer: boolean,
  isRunning: boolean,
  isScrolledAway: boolean,
): boolean => state === 'active' && (isFullTrailer || (isRunning && !isScrolledAway))
