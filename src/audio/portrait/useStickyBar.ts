import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { s } from '../../app/layout/sizes'
import type { ScrollEvent } from '../../focus/scrolling/ScrollView'
import { resolveStickyBarVisible } from './portraitGeometry'

/** Whether the page is scrolled past `threshold`. Scrolling draws nothing until that changes. */
export function useStickyBar(threshold: number) {
  const [visible, setVisible] = useState(false)
  const last = useRef({ offset: 0, visible, threshold })
  const decide = useCallback((change: { offset?: number; threshold?: number }) => {
    const { visible: was, ...before } = last.current
    const now = { ...before, ...change }
    const visible = resolveStickyBarVisible(now.offset, now.threshold, was, s(10))
    last.current = { ...now, visible }
    if (visible !== was) setVisible(visible)
  }, [])
  useLayoutEffect(() => decide({ threshold }), [decide, threshold])
  // The same for good: a list keeps the one that it was first drawn with.
  const onScroll = useCallback(
    ({ nativeEvent }: ScrollEvent) => decide({ offset: nativeEvent.contentOffset.y }),
    [decide],
  )
  return { visible, onScroll }
}
