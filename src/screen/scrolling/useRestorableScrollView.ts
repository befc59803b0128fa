// A tablet that turns lays its screens out anew. This brings a long page back to where the viewer was.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isAdaptiveTablet } from '../../app/layout/sizes'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { deviceStore } from '../../app/stores/deviceStore'
import type { ScrollEvent, ScrollHandle } from '../../focus/scrolling/ScrollView'

/** Where each page was scrolled to, and in which layout. */
const offsets = new Map<string, { y: number; epoch: number }>()

/** The page may still grow or place its focused element meanwhile, so it is scrolled more than once. */
const REPEATS_MS = [120, 360]

/** What a `ScrollView` needs for it. `key` names the page. */
export function useRestorableScrollView(key: string) {
  const ref = useRef<ScrollHandle>(null)
  const [epoch] = useState(() => deviceStore.getState().layoutEpoch)
  const isSettled = useRef(false)
  const stopRestoring = useRef(() => {})
  // biome-ignore lint/correctness/useExhaustiveDependencies: another page stops what the last one restored
  useEffect(() => () => stopRestoring.current(), [key])

  const onScroll = useCallback(
    ({ nativeEvent }: ScrollEvent) => {
      if (isAdaptiveTablet()) offsets.set(key, { y: nativeEvent.contentOffset.y, epoch })
    },
    [key, epoch],
  )
  const onContentSizeChange = useCallback(
    (_width: number, height: number) => {
      if (isSettled.current || !isAdaptiveTablet()) return
      const { y, epoch: savedEpoch } = offsets.get(key) ?? { y: 0, epoch }
      const isLost = y > 0 && savedEpoch !== epoch
      if (isLost && height < y) return
      isSettled.current = true
      if (!isLost) return
      offsets.set(key, { y, epoch })
      stopRestoring.current = restore(ref, y)
    },
    [key, epoch],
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
