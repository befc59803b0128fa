// A long text that scrolls under the arrows, whatever has the focus, and by itself when it is told to.
import { useEffect, useRef, useState } from 'react'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import type { ScrollHandle } from '../../focus/scrolling/ScrollView'

const STEP = 90
const AUTO_SCROLL_MS = 300
const HELD_KEY_MS = 100

export function useScrollAPI() {
  const view = useRef<ScrollHandle>(null)
  const [overflows, setOverflows] = useState(false)
  const [autoScrollEnabled, setAutoScroll] = useState(false)
  const held = useRef<ReturnType<typeof setInterval>>(undefined)

  const measure = (): void => {
    const element = view.current?.element
    if (element?.clientHeight) setOverflows(element.scrollHeight > element.clientHeight)
  }

  /** Whether there is more behind the place where this has led. */
  function scrollBy(distance: number, evenMs?: number): boolean {
    const element = view.current?.element
    if (!element) return false
    const end = element.scrollHeight - element.clientHeight
    const offset = Math.max(0, Math.min(end, element.scrollTop + distance))
    if (end > 0) view.current?.scrollToOffset({ offset, animated: true, evenMs })
    return offset < end
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads nothing but refs
  useEffect(() => {
    if (!autoScrollEnabled) return
    const timer = setInterval(() => scrollBy(STEP, AUTO_SCROLL_MS) || setAutoScroll(false), AUTO_SCROLL_MS)
    return () => clearInterval(timer)
  }, [autoScrollEnabled])

  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    if (eventType !== 'up' && eventType !== 'down') return
    const distance = eventType === 'down' ? STEP : -STEP
    clearInterval(held.current)
    if (eventKeyAction === 'down') {
      setAutoScroll(false)
      scrollBy(distance)
    } else if (eventKeyAction === 'longPress') {
      held.current = setInterval(() => scrollBy(distance, HELD_KEY_MS), HELD_KEY_MS)
    }
  })
  useEffect(() => () => clearInterval(held.current), [])

  return {
    overflows,
    autoScrollEnabled,
    toggleAutoScroll: () => setAutoScroll(isOn => !isOn),
    /** For the `ScrollView` with the text. */
    scrollProps: { ref: view, onLayout: measure, onContentSizeChange: measure },
  }
}
