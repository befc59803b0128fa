import { type TouchEvent, useMemo, useRef, useState } from 'react'
import { followInPage } from '../../host/window/pageRotation'
import { getSize } from '../../host/window/windowSize'

/** Handlers for a view's touches. A swipe is longer than the window's width divided by `divisor`. */
export function useSwipe(onSwipeLeft?: () => void, onSwipeRight?: () => void, divisor = 4) {
  const [windowWidth] = useState(() => getSize('window').width)
  const start = useRef<ReturnType<typeof followInPage>>(undefined)
  return useMemo(
    () => ({
      onTouchStart(event: TouchEvent) {
        const touch = event.changedTouches[0]
        start.current = touch && followInPage(touch)
      },
      onTouchEnd(event: TouchEvent) {
        const wayTo = start.current
        const touch = event.changedTouches[0]
        start.current = undefined
        if (!wayTo || !touch) return
        const { x } = wayTo(touch)
        const threshold = windowWidth / divisor
        if (x > threshold) onSwipeRight?.()
        else if (-x > threshold) onSwipeLeft?.()
      },
    }),
    [windowWidth, divisor, onSwipeLeft, onSwipeRight],
  )
}
