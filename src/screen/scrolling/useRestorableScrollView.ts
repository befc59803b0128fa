// A hero that comes late builds a page anew. This brings a long page back to where the viewer was.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isTV } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { usePageState } from '../../app/routes/usePageState'
import type { ScrollEvent, ScrollHandle } from '../../focus/scrolling/ScrollView'

/** The page may still grow or place its focused element meanwhile, so it is scrolled more than once. */
const REPEATS_MS = [120, 360]

/** What a `ScrollView` needs for it. `key` names the page. */
export function useRestorableScrollView(key: string) {
  const ref = useRef<ScrollHandle>(null)
  const [layout] = useState(() => ({}))
  // How far the page was scrolled, in design units, and in which layout. Scrolling changes it without drawing anything.
  const [place] = usePageState(() => ({ y: 0, layout }), `scrolled ${key}`)
  const isSettled = useRef(false)
  const stopRestoring = useRef(() => {})
  // biome-ignore lint/correctness/useExhaustiveDependencies: another page stops what the last one restored
  useEffect(() => () => stopRestoring.current(), [key])

  const onScroll = useCallback(
    ({ nativeEvent }: ScrollEvent) => void Object.assign(place, { y: nativeEvent.contentOffset.y / s(1), layout }),
    [place, layout],
  )
  const onContentSizeChange = useCallback(
    (_width: number, height: number) => {
      if (isSettled.current) return
      // A television's page follows the focus.
      const isLost = !isTV() && place.y > 0 && place.layout !== layout
      const y = place.y * s(1)
      if (isLost && height < y) return
      isSettled.current = true
      if (!isLost) return
      place.layout = layout
      stopRestoring.current = restore(ref, y)
    },
    [place, layout],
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
