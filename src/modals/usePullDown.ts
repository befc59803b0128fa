import { type TouchEvent, useRef } from 'react'
import { followInPage } from '../host/window/pageTurn'

const CLOSING_PX = 80

/**
 * Handlers for the scrolling content of a sheet. While that is at its top the sheet follows a finger that pulls it
 * down, and closes when it is let go far enough. Touches, because the browser takes the pointer away for scrolling.
 */
export function usePullDown(onClose: () => void) {
  const pull = useRef<{ wayTo: ReturnType<typeof followInPage>; by: number }>(undefined)
  const shift = (content: HTMLElement, by: number) => content.parentElement?.style.setProperty('top', `${by}px`)
  return {
    onTouchStart({ currentTarget, touches }: TouchEvent<HTMLElement>) {
      pull.current = currentTarget.scrollTop > 0 ? undefined : { wayTo: followInPage(touches[0]!), by: 0 }
    },
    onTouchMove({ currentTarget, touches }: TouchEvent<HTMLElement>) {
      if (!pull.current) return
      pull.current.by = currentTarget.scrollTop > 0 ? 0 : Math.max(0, pull.current.wayTo(touches[0]!).y)
      shift(currentTarget, pull.current.by)
    },
    onTouchEnd({ currentTarget }: TouchEvent<HTMLElement>) {
      if ((pull.current?.by ?? 0) >= CLOSING_PX) onClose()
      else shift(currentTarget, 0)
    },
  }
}
