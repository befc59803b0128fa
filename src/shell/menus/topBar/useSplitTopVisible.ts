import { useEffect, useState } from 'react'
import { useScrollAtTop, useScrollDirection } from '../../../elements/screen/scrolling/scrollState'
import { computeSplitTopVisible } from '../../../elements/screen/scrolling/splitTopBar'

/** The time after which the page counts as having stopped at its top. */
const RETURN_MS = 150

/** Whether scrolling leaves the top bars visible: on televisions at the page's top, elsewhere until it scrolls down. */
export function useSplitTopVisible(): boolean {
  const direction = useScrollDirection()
  const isAtTop = useScrollAtTop()
  const [hasStoppedAtTop, setStoppedAtTop] = useState(isAtTop)
  useEffect(() => {
    if (!isAtTop) return setStoppedAtTop(false)
    const timer = setTimeout(setStoppedAtTop, RETURN_MS, true)
    return () => clearTimeout(timer)
  }, [isAtTop])
  return computeSplitTopVisible(isAtTop && hasStoppedAtTop, direction)
}
