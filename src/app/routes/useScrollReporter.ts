import { useCallback, useEffect, useRef } from 'react'
import { scrollTracker } from './scrollTracker'

type ScrollEvent = { nativeEvent: { contentOffset: { x: number; y: number } } }

/** A scroll handler that tells menus and bars how far this page is scrolled, and passes the event on. */
export function useScrollReporter(onScroll?: (event: ScrollEvent) => void, enabled = true) {
  const latest = useRef({ onScroll, enabled })
  latest.current = { onScroll, enabled }
  useEffect(() => (enabled ? scrollTracker.reset : undefined), [enabled])

  return useCallback((event: ScrollEvent) => {
    if (latest.current.enabled) scrollTracker.report(event.nativeEvent.contentOffset.y)
    latest.current.onScroll?.(event)
  }, [])
}
