import { type TouchEvent, useMemo, useRef } from 'react'
import { measureDragFrom } from '../../../base/host/window/pageRotation'
import { getSize } from '../../../base/host/window/windowSize'

/** A swipe is longer than the window's width divided by `divisor`. */
export function useSwipe(onSwipeLeft?: () => void, onSwipeRight?: () => void, divisor = 4) {
  const start = useRef<ReturnType<typeof measureDragFrom>>(undefined)
  return useMemo(
    () => ({
      onTouchStart(event: TouchEvent) {
        const touch = event.changedTouches[0]
        start.current = touch && measureDragFrom(touch)
      },
      onTouchEnd(event: TouchEvent) {
        const measureDragTo = start.current
        const touch = event.changedTouches[0]
        start.current = undefined
        if (!measureDragTo || !touch) return
        const { x } = measureDragTo(touch)
        const threshold = getSize('window').width / divisor
        if (x > threshold) onSwipeRight?.()
        else if (-x > threshold) onSwipeLeft?.()
      },
    }),
    [divisor, onSwipeLeft, onSwipeRight],
  )
}
