import type { WheelEvent } from 'react'

/** Scrolls a horizontal bar with the vertical mouse wheel, because most mice have no horizontal one. */
export const scrollByWheel = ({ currentTarget, deltaX, deltaY }: WheelEvent) => {
  if (!deltaX) currentTarget.scrollBy(deltaY, 0)
}
