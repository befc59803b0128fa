import { useCallback, useEffect, useRef } from 'react'
import { scrollTracker } from './scrollTracker'

type ScrollEvent = { nativeEvent: { contentOffset: { x: number; y: number } } }

/** Returns a scroll handler that calls `onScroll` and, if `enabled`, reports the page's offset to `scrollTracker`. */
export function useScrollReporter(onScroll?: (event: ScrollEvent) => void, enabled = true) {
  const latest = useRef({ onScroll, enabled })
  latest.current = { onScroll, enabled }
  useEffect(() => (enabled ? scrollTracker.reset : undefined), [enabled])

  return useCallback((event: ScrollEvent) => {
    if (latest.current.enabled) scrollTracker.report(event.nativeEvent.contentOffset.y)
    latest.current.onScroll?.(event)
  }, [])
}
