import { type TouchEvent, useRef } from 'react'
import { scrollersAround } from '../focus/moving/usePan'
import { measureDragFrom } from '../host/window/pageRotation'

const CLOSING_PX = 80
/** So far a finger may come before its way counts. */
const SETTING_OUT_PX = 10

const isAtTop = (lists: Element[]) => lists.every(list => list.scrollTop <= 0)
const shift = (sheet: HTMLElement, by: number) => sheet.style.setProperty('top', `${by}px`)

/**
 * Handlers for a sheet. While all that scrolls under the finger is at its top, the sheet follows when it is pulled down,
 * and closes when it is let go far enough. Touches, because the browser takes the pointer away for scrolling.
 */
export function useSwipeToDismiss(onClose: () => void) {
  const pull = useRef<{
    lists: Element[]
    wayTo: ReturnType<typeof measureDragFrom>
    by: number
    isSideways?: boolean
  }>(undefined)
  return {
    onTouchStart({ target, touches }: TouchEvent<HTMLElement>) {
      const lists = scrollersAround(target as Element)
      pull.current = isAtTop(lists) ? { lists, wayTo: measureDragFrom(touches[0]!), by: 0 } : undefined
    },
    onTouchMove({ currentTarget, touches }: TouchEvent<HTMLElement>) {
      if (!pull.current) return
      const { lists, wayTo } = pull.current
      const { x, y } = wayTo(touches[0]!)
      // A thumb that scrolls a row sideways sinks a little.
      if (Math.hypot(x, y) >= SETTING_OUT_PX) pull.current.isSideways ??= Math.abs(x) > Math.abs(y)
      if (pull.current.isSideways !== false) return
      pull.current.by = isAtTop(lists) ? Math.max(0, y) : 0
      shift(currentTarget, pull.current.by)
    },
    onTouchEnd({ currentTarget }: TouchEvent<HTMLElement>) {
      if ((pull.current?.by ?? 0) >= CLOSING_PX) onClose()
      else shift(currentTarget, 0)
    },
    // The system has taken the finger, as for a picture of the screen.
    onTouchCancel({ currentTarget }: TouchEvent<HTMLElement>) {
      pull.current = undefined
      shift(currentTarget, 0)
    },
  }
}
