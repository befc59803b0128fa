// Which slide shows, when the next one comes, and where the focus stands then.
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { isTV } from '../../app/device/platform'
import { useCovered } from '../../app/routes/page'
import { getCurrentTarget, setFocus } from '../../focus/focus'
import { isKeyEventsEnabled } from '../../focus/moving/remote'
import { onKey } from '../../host/input/keys'
import { useHeroAutoPlay } from '../useHeroAutoPlay'
import { CAROUSEL_ADVANCE_FOCUS_KEY, CAROUSEL_PAGING_FOCUS_KEY, slideButtonsKey } from './slideKeys'

/** Positions count on without end in both directions, so that the pictures never run back to the first one. */
export const slideAt = (position: number, count: number) => ((position % count) + count) % count

type Options = {
  count: number
  hasPreferredFocus: boolean
  /** A dialog is open about the slide that shows. */
  isHeld: boolean
}

export function useCarousel({ count, hasPreferredFocus, isHeld }: Options) {
  const [position, setPosition] = useState(0)
  const index = slideAt(position, count)
  const isCovered = useCovered()
  const root = useRef<HTMLDivElement>(null)
  const buttons = useRef<HTMLDivElement>(null)

  const focusedKey = () => {
    const target = getCurrentTarget()
    return target && root.current?.contains(target.element) ? target.focusKey : undefined
  }
  // The group remembers its last button, and takes its first where the slide has no such one.
  const focusSlide = useEffectEvent((withoutScrolling: boolean) => {
    const hasButtons = buttons.current?.querySelector('[data-focus-key]')
    if (!isCovered) setFocus(hasButtons ? slideButtonsKey(index) : CAROUSEL_PAGING_FOCUS_KEY, { withoutScrolling })
  })
  useLayoutEffect(() => {
    // A list that answers late must not pull back a page that the viewer has scrolled meanwhile.
    if (hasPreferredFocus) focusSlide(!isTV())
  }, [hasPreferredFocus])

  const carriesFocus = useRef(false)
  function move(steps: number): void {
    if (count < 2 || isHeld || steps === 0) return
    const key = focusedKey()
    carriesFocus.current = key !== undefined && key !== CAROUSEL_PAGING_FOCUS_KEY
    flushSync(() => setPosition(before => before + steps))
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows each move
  useLayoutEffect(() => {
    // A wheel or a finger scrolls the page and leaves the focus behind: it must not pull the page back.
    if (carriesFocus.current) focusSlide(true)
    carriesFocus.current = false
  }, [position])

  const autoPlay = useHeroAutoPlay({ slide: position, isPaused: count < 2 || isHeld, advance: () => move(1) })

  // Told right after the focus has moved, within the same key press: no frame shows it on the invisible edge.
  // A held key turns no slide, or the pictures would flicker past.
  const onArrow = useEffectEvent((name: string, isRepeat: boolean) => {
    const key = focusedKey()
    // The title must not change under a viewer who is choosing among its buttons.
    if (key !== undefined) autoPlay.restart()
    if (key === CAROUSEL_ADVANCE_FOCUS_KEY) {
      if (isRepeat) focusSlide(true)
      else move(1)
    } else if (key === CAROUSEL_PAGING_FOCUS_KEY && !isRepeat && isKeyEventsEnabled()) {
      if (name === 'left' || name === 'right') move(name === 'left' ? -1 : 1)
    }
  })
  useEffect(() => {
    if (isCovered) return
    return onKey(({ name, phase }) => {
      if (phase === 'down' || phase === 'repeat') onArrow(name, phase === 'repeat')
    })
  }, [isCovered])

  return { position, index, move, root, buttons, setOnButtons: autoPlay.setOnButtons }
}
