import { type RefObject, useLayoutEffect, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { scrollMotionDuration } from '../../../base/app/performance/performanceFlags'
import { getCurrentTarget } from '../../focus/focus'
import { rectInWindow } from '../../focus/moving/elementOffsets'

/** Moves up the field that opened the panel, so that the panel doesn't cover it. */
export function useKeyboardAvoidance(panel: RefObject<HTMLElement | null>): void {
  // The field that opened the panel. It is read during the first render, before the panel takes the focus.
  const [field] = useState(() => getCurrentTarget()?.element)
  useLayoutEffect(() => {
    if (!field || !panel.current) return
    const overlap = rectInWindow(field).bottom + s(16) - rectInWindow(panel.current).top
    if (overlap <= 0) return
    const page = pageAround(panel.current, field)
    const lift = page.animate(
      { transform: `translateY(${-overlap}px)` },
      { duration: scrollMotionDuration(150), easing: 'ease-out', fill: 'forwards' },
    )
    return () => lift.reverse()
  }, [field, panel])
}

/** The outermost element that contains the field but not the panel. */
function pageAround(panel: HTMLElement, field: HTMLElement): HTMLElement {
  let element = field
  while (element.parentElement && !element.parentElement.contains(panel)) element = element.parentElement
  return element
}
