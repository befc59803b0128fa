// Scrolls a long text with the arrow keys or automatically.
import { useEffect, useRef, useState } from 'react'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'
import type { ScrollHandle } from '../../../kit/focus/scrolling/ScrollView'

const SCROLL_STEP = 90
const AUTO_SCROLL_MS = 300
const HELD_KEY_MS = 100

export function useScrollAPI() {
  const view = useRef<ScrollHandle>(null)
  const [overflows, setOverflows] = useState(false)
  const [autoScrollEnabled, setAutoScroll] = useState(false)
  const heldKeyTimer = useRef<ReturnType<typeof setInterval>>(undefined)

  const measure = (): void => {
    const element = view.current?.element
    if (element?.clientHeight) setOverflows(element.scrollHeight > element.clientHeight)
  }

  /** Returns whether there is more text below the new position. */
  function scrollBy(distance: number, evenMs?: number): boolean {
    const element = view.current?.element
    if (!element) return false
    const end = element.scrollHeight - element.clientHeight
    const offset = Math.max(0, Math.min(end, element.scrollTop + distance))
    if (end > 0) view.current?.scrollToOffset({ offset, animated: true, evenMs })
    return offset < end
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: `scrollBy` only reads refs
  useEffect(() => {
    if (!autoScrollEnabled) return
    const timer = setInterval(() => scrollBy(SCROLL_STEP, AUTO_SCROLL_MS) || setAutoScroll(false), AUTO_SCROLL_MS)
    return () => clearInterval(timer)
  }, [autoScrollEnabled])

  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    if (eventType !== 'up' && eventType !== 'down') return
    const distance = eventType === 'down' ? SCROLL_STEP : -SCROLL_STEP
    clearInterval(heldKeyTimer.current)
    if (eventKeyAction === 'down') {
      setAutoScroll(false)
      scrollBy(distance)
    } else if (eventKeyAction === 'longPress') {
      heldKeyTimer.current = setInterval(() => scrollBy(distance, HELD_KEY_MS), HELD_KEY_MS)
    }
  })
  useEffect(() => () => clearInterval(heldKeyTimer.current), [])

  return {
    overflows,
    autoScrollEnabled,
    toggleAutoScroll: () => setAutoScroll(isOn => !isOn),
    /** Props of the `ScrollView` that contains the text. */
    scrollProps: { ref: view, onLayout: measure, onContentSizeChange: measure },
  }
}
