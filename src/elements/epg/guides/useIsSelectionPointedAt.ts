import { type RefObject, useRef, useSyncExternalStore } from 'react'
import { getCurrentTarget, isUsingPointer } from '../../../kit/focus/focus'
import { isUnderPointer, onElementUnderPointerChange } from '../../../kit/focus/moving/pointer'
import { isUsingTouch } from '../../../kit/focus/moving/touch'

/**
 * Whether a viewer who uses a mouse points at the selected programme or at the panel about it. Always true with a remote
 * control or a touch, and before the mouse has been there.
 */
export function useIsSelectionPointedAt(panel: RefObject<Element | null>): boolean {
  const wasPointedAt = useRef(false)
  return useSyncExternalStore(onElementUnderPointerChange, () => {
    if (!isUsingPointer() || isUsingTouch()) return true
    const isPointedAt =
      isUnderPointer(panel.current) || isUnderPointer(getCurrentTarget()?.element.closest('.guide-cell'))
    wasPointedAt.current ||= isPointedAt
    return isPointedAt || !wasPointedAt.current
  })
}
