import type { WheelEvent } from 'react'

/** Scrolls a bar sideways: most mice have no wheel for that, and a bar has nothing else to scroll. */
export const scrollByWheel = ({ currentTarget, deltaX, deltaY }: WheelEvent) => {
  if (!deltaX) currentTarget.scrollBy(deltaY, 0)
}
