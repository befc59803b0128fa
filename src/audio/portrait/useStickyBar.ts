import { useCallback, useEffect, useRef, useState } from 'react'
import { s } from '../../app/layout/sizes'
import type { ScrollEvent } from '../../focus/scrolling/ScrollView'
import { resolveStickyBarVisible } from './portraitGeometry'

/** Whether the page is scrolled past `threshold`. Scrolling draws nothing until that changes. */
export function useStickyBar(threshold: number) {
  const [visible, setVisible] = useState(false)
  const last = useRef({ offset: 0, visible })
  const decide = useCallback(
    (offset: number) => {
      const was = last.current.visible
      last.current = { offset, visible: resolveStickyBarVisible(offset, threshold, was, s(10)) }
      if (last.current.visible !== was) setVisible(!was)
    },
    [threshold],
  )
  useEffect(() => decide(last.current.offset), [decide])
  return { visible, onScroll: ({ nativeEvent }: ScrollEvent) => decide(nativeEvent.contentOffset.y) }
}
