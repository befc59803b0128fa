import { type TouchEvent, useMemo, useRef, useState } from 'react'
import { getSize } from '../../host/window/windowSize'

// Handlers for a view's touches. A swipe is longer than the window's width divided by `divisor`.
export function useSwipe(onSwipeLeft?: () => void, onSwipeRight?: () => void, divisor = 4) {
  const [windowWidth] = useState(() => getSize('window').width)
  const start = useRef<number>(undefined)
  return useMemo(
    () => ({
      onTouchStart(event: TouchEvent) {
        start.current = event.changedTouches[0]?.pageX
      },
      onTouchEnd(event: TouchEvent) {
        const from = start.current
        const to = event.changedTouches[0]?.pageX
        start.current = undefined
        if (from === undefined || to === undefined) return
        const threshold = windowWidth / divisor
        if (to - from > threshold) onSwipeRight?.()
        else if (from - to > threshold) onSwipeLeft?.()
      },
    }),
    [windowWidth, divisor, onSwipeLeft, onSwipeRight],
  )
}
