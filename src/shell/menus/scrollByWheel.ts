import type { WheelEvent } from 'react'

/** Scrolls a horizontal bar with the vertical mouse wheel, unless all its entries fit. */
export const scrollByWheel = (event: WheelEvent) => {
  const { currentTarget: bar, deltaX, deltaY } = event
  if (deltaX || bar.scrollWidth <= bar.clientWidth) return
  bar.scrollBy(deltaY, 0)
  event.stopPropagation()
}
