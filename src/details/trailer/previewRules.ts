// When the trailer behind a page rests, and when it goes on.
import type { ForegroundState } from '../../host/appState'

/** In design units. Between the two nothing changes, so that a page near one of them doesn't flicker. */
export const TRAILER_PAUSE_SCROLL_THRESHOLD = 200
export const TRAILER_RESUME_SCROLL_THRESHOLD = 10

/** Whether the page counts as scrolled away at `y`. */
export const resolveScrollPauseState = (isAway: boolean, y: number, pauseAt: number, resumeAt: number): boolean =>
  isAway ? y > resumeAt : y >= pauseAt

export const shouldResumeTrailerOnForeground = (
  state: ForegroundState,
  isWatched: boolean,
  isRunning: boolean,
  isScrolledAway: boolean,
): boolean => state === 'active' && (isWatched || (isRunning && !isScrolledAway))
