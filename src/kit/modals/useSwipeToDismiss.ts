import { type TouchEvent, useRef } from 'react'
import { measureDragFrom } from '../../base/host/window/pageRotation'
import { scrollersAround } from '../focus/moving/usePan'

const CLOSE_DISTANCE_PX = 80
/** Once a drag has moved by this distance, it counts as either vertical or sideways. */
const DIRECTION_THRESHOLD_PX = 10

const areAtTop = (lists: Element[]) => lists.every(list => list.scrollTop <= 0)
const moveSheet = (sheet: HTMLElement, distance: number) => sheet.style.setProperty('top', `${distance}px`)

/**
 * Returns touch handlers with which a sheet can be pulled down to close it. Pointer events would end when the browser
 * starts to scroll.
 */
export function useSwipeToDismiss(onClose: () => void) {
  const drag = useRef<{
    lists: Element[]
    measureTo: ReturnType<typeof measureDragFrom>
    distance: number
    isSideways?: boolean
  }>(undefined)
  return {
    onTouchStart({ target, touches }: TouchEvent<HTMLElement>) {
      const lists = scrollersAround(target as Element)
      drag.current = areAtTop(lists) ? { lists, measureTo: measureDragFrom(touches[0]!), distance: 0 } : undefined
    },
    onTouchMove({ currentTarget, touches }: TouchEvent<HTMLElement>) {
      if (!drag.current) return
      const { lists, measureTo } = drag.current
      const { x, y } = measureTo(touches[0]!)
      // Ignores sideways movements: a thumb that scrolls a row also moves down a little, which must not pull the sheet.
      if (Math.hypot(x, y) >= DIRECTION_THRESHOLD_PX) drag.current.isSideways ??= Math.abs(x) > Math.abs(y)
      if (drag.current.isSideways !== false) return
      drag.current.distance = areAtTop(lists) ? Math.max(0, y) : 0
      moveSheet(currentTarget, drag.current.distance)
    },
    onTouchEnd({ currentTarget }: TouchEvent<HTMLElement>) {
      if ((drag.current?.distance ?? 0) >= CLOSE_DISTANCE_PX) onClose()
      else moveSheet(currentTarget, 0)
    },
    // The sheet returns to its place if the system takes over the touch, for example for a screenshot.
    onTouchCancel({ currentTarget }: TouchEvent<HTMLElement>) {
      drag.current = undefined
      moveSheet(currentTarget, 0)
    },
  }
}
