import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import type { ScrollEvent } from '../../../kit/focus/scrolling/ScrollView'
import { resolveStickyBarVisible } from './portraitGeometry'

/** Shows a bar when the page is scrolled past `threshold`. Scrolling only causes a render if `visible` changes. */
export function useStickyBar(threshold: number) {
  const [visible, setVisible] = useState(false)
  const latest = useRef({ offset: 0, visible, threshold })
  const update = useCallback((change: { offset?: number; threshold?: number }) => {
    const { visible: wasVisible, ...before } = latest.current
    const now = { ...before, ...change }
    const visible = resolveStickyBarVisible(now.offset, now.threshold, wasVisible, s(10))
    latest.current = { ...now, visible }
    if (visible !== wasVisible) setVisible(visible)
  }, [])
  useLayoutEffect(() => update({ threshold }), [update, threshold])
  const onScroll = useCallback(
    ({ nativeEvent }: ScrollEvent) => update({ offset: nativeEvent.contentOffset.y }),
    [update],
  )
  return { visible, onScroll }
}
