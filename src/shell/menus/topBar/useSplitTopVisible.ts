import { useEffect, useState } from 'react'
import { useScrollAtTop, useScrollDirection } from '../../../elements/screen/scrolling/scrollState'
import { computeSplitTopVisible } from '../../../elements/screen/scrolling/splitTopBar'

/** The time after which the page counts as having stopped at its top. */
const RETURN_MS = 150

/** Whether the top bars are visible, as far as that depends on how the page has scrolled. */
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
