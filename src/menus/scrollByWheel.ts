import type { WheelEvent } from 'react'

/** Most mice have no wheel for a row, and a bar has nothing else to scroll. */
export const scrollByWheel = ({ currentTarget, deltaX, deltaY }: WheelEvent) => {
  if (!deltaX) currentTarget.scrollBy(deltaY, 0)
}
