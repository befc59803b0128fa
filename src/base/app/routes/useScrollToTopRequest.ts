import { useEffect, useRef } from 'react'
import { useIsCovered } from './page'
import { scrollTracker } from './scrollTracker'

/** Calls `scrollToTop` when a menu requests it for the page in front. */
export function useScrollToTopRequest(scrollToTop: () => void, enabled = true): void {
  const latest = useRef(scrollToTop)
  latest.current = scrollToTop
  const isListening = !useIsCovered() && enabled
  useEffect(
    () => (isListening ? scrollTracker.addScrollToTopListener(() => latest.current()) : undefined),
    [isListening],
  )
}
