import type { WheelEvent } from 'react'

/**
 * Scrolls a horizontal bar with the vertical mouse wheel, because most mice have no horizontal one. Over a bar that
 * fits into the window, the wheel scrolls the page instead.
 */
export const scrollByWheel = (event: WheelEvent) => {
  const { currentTarget: bar, deltaX, deltaY } = event
  if (deltaX || bar.scrollWidth <= bar.clientWidth) return
  bar.scrollBy(deltaY, 0)
  event.stopPropagation()
}
