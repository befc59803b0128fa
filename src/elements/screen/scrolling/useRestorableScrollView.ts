// Restores the scroll position of a page that is remounted, except on televisions.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { usePageState } from '../../../base/app/routes/usePageState'
import type { ScrollEvent, ScrollHandle } from '../../../kit/focus/scrolling/ScrollView'

/** The position is set again after these delays, because the page may still grow, or scroll to its focused element. */
const REPEATS_MS = [120, 360]

/** Returns the props of the page's `ScrollView`. */
export function useRestorableScrollView(key: string) {
  const ref = useRef<ScrollHandle>(null)
  const [mount] = useState(() => ({}))
  // The scroll position in design units, and the mount of the page that has set it.
  const [savedScroll] = usePageState(() => ({ y: 0, mount }), `scrolled ${key}`)
  const isSettled = useRef(false)
  const stopRestoring = useRef(() => {})
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `key` ends the restoring of the previous page
  useEffect(() => () => stopRestoring.current(), [key])

  const onScroll = useCallback(
    ({ nativeEvent }: ScrollEvent) => void Object.assign(savedScroll, { y: nativeEvent.contentOffset.y / s(1), mount }),
    [savedScroll, mount],
  )
  const onContentSizeChange = useCallback(
    (_width: number, height: number) => {
      if (isSettled.current) return
      // On a television, the scroll position isn't restored, because it follows the focus.
      const mustRestore = !isTV() && savedScroll.y > 0 && savedScroll.mount !== mount
      const y = savedScroll.y * s(1)
      if (mustRestore && height < y) return
      isSettled.current = true
      if (!mustRestore) return
      savedScroll.mount = mount
      stopRestoring.current = restore(ref, y)
    },
    [savedScroll, mount],
  )
  return { ref, onScroll, onContentSizeChange }
}

function restore(scrollView: { current: ScrollHandle | null }, y: number): () => void {
  const step = () => {
    scrollTracker.reportProgrammatic(y)
    scrollView.current?.scrollToOffset({ offset: y })
  }
  const frame = requestAnimationFrame(step)
  const timers = REPEATS_MS.map(delay => setTimeout(step, delay))
  return () => {
    cancelAnimationFrame(frame)
    timers.forEach(clearTimeout)
  }
}
