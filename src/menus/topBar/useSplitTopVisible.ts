import { useEffect, useState } from 'react'
import { useScrollAtTop, useScrollDirection } from '../../screen/scrolling/scrollState'
import { computeSplitTopVisible } from '../../screen/scrolling/splitTopBar'

/** On a television the bar comes back once the page has arrived at its top, not while it passes it. */
const RETURN_MS = 150

/** Whether the top bars show where the page is scrolled to. */
export function useSplitTopVisible(): boolean {
  const direction = useScrollDirection()
  const isAtTop = useScrollAtTop()
  const [restsAtTop, setRestsAtTop] = useState(isAtTop)
  useEffect(() => {
    if (!isAtTop) return setRestsAtTop(false)
    const timer = setTimeout(setRestsAtTop, RETURN_MS, true)
    return () => clearTimeout(timer)
  }, [isAtTop])
  return computeSplitTopVisible(isAtTop && restsAtTop, direction)
}
