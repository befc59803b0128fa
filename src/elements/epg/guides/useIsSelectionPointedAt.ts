import { type RefObject, useSyncExternalStore } from 'react'
import { isHandheld } from '../../../base/app/device/platform'
import { getCurrentTarget, isUsingPointer } from '../../../kit/focus/focus'
import { isUnderPointer, onElementUnderPointerChange } from '../../../kit/focus/moving/pointer'

/**
 * Whether a viewer who uses a mouse points at the selected programme or at the panel about it. Always true with a remote
 * control or a touch.
 */
export const useIsSelectionPointedAt = (panel: RefObject<Element | null>): boolean =>
  useSyncExternalStore(onElementUnderPointerChange, () => {
    if (isHandheld() || !isUsingPointer() || isUnderPointer(panel.current)) return true
    return isUnderPointer(getCurrentTarget()?.element.closest('.guide-cell'))
  })
