import { s } from '../../base/app/layout/sizes'
import type { StyleRecord } from '../../kit/focus/primitives'

export const SLIDE_AWAY_MS = 250
const DISTANCE = 24

/** The style of a bar that slides out at its edge when the page scrolls down. */
export const slideAwayStyle = (isAway: boolean, edge: 'top' | 'bottom', duration: number): StyleRecord => ({
  transform: isAway ? `translateY(${s(edge === 'top' ? -DISTANCE : DISTANCE)}px)` : 'none',
  opacity: isAway ? 0 : 1,
  visibility: isAway ? 'hidden' : 'visible',
  transition: `transform ${duration}ms, opacity ${duration}ms, visibility ${duration}ms`,
})
