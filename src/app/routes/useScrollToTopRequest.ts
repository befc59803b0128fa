import { useEffect, useRef } from 'react'
import { useIsCovered } from './page'
import { scrollTracker } from './scrollTracker'

/** Calls back when a menu asks the screen in front to scroll to its top. */
export function useScrollToTopRequest(scrollToTop: () => void, enabled = true): void {
  const latest = useRef(scrollToTop)
  latest.current = scrollToTop
  const listens = !useIsCovered() && enabled
  useEffect(() => (listens ? scrollTracker.addScrollToTopListener(() => latest.current()) : undefined), [listens])
}
