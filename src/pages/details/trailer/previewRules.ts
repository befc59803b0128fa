// Rules for pausing and resuming the trailer of a page.
import type { ForegroundState } from '../../../base/host/appState'

/** The scroll offsets at which the trailer pauses and resumes, in design units. */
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
