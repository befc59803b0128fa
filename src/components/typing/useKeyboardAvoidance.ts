import { type RefObject, useLayoutEffect, useState } from 'react'
import { s } from '../../app/layout/sizes'
import { scrollMotionDuration } from '../../app/performance/performanceFlags'
import { getCurrentTarget } from '../../focus/focus'
import { rectInWindow } from '../../focus/moving/position'

/** While a panel covers the lower part of the window, the page stands higher, so that the field that opened it shows. */
export function useKeyboardAvoidance(panel: RefObject<HTMLElement | null>): void {
  // Taken while drawing, before the panel takes the focus.
  const [field] = useState(() => getCurrentTarget()?.element)
  useLayoutEffect(() => {
    if (!field || !panel.current) return
    const hidden = rectInWindow(field).bottom + s(16) - rectInWindow(panel.current).top
    if (hidden <= 0) return
    const page = behind(panel.current, field)
    const lift = page.animate(
      { transform: `translateY(${-hidden}px)` },
      { duration: scrollMotionDuration(150), easing: 'ease-out', fill: 'forwards' },
    )
    return () => lift.reverse()
  }, [field, panel])
}

/** The outermost element around the field that doesn't hold the panel too. */
function behind(panel: HTMLElement, field: HTMLElement): HTMLElement {
  let element = field
  while (element.parentElement && !element.parentElement.contains(panel)) element = element.parentElement
  return element
}
