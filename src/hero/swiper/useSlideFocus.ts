// Where the focus stands while the slides change, and what the arrows do to them.
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect } from 'react'
import { isTV } from '../../app/device/platform'
import { useIsCovered } from '../../app/routes/page'
import { getCurrentTarget, getLastDirection, setFocus } from '../../focus/focus'
import { onKey } from '../../host/input/keys'
import type { SwiperCore } from './useSwiperCore'

type Options = {
  hasPreferredFocus: boolean
  /** The group around the current slide's buttons, and its key. */
  buttons?: RefObject<HTMLElement | null>
  buttonsKey: string
  dotsKey: string
  /** Of a target beyond the last button, which leads to the next slide. */
  advanceKey?: string
}

export function useSlideFocus(core: SwiperCore, options: Options): void {
  const { hasPreferredFocus, buttons, buttonsKey, dotsKey, advanceKey } = options
  const { root, position, move, autoPlay } = core
  const isCovered = useIsCovered()

  const focusedKey = () => {
    const target = getCurrentTarget()
    return target && root.current?.contains(target.element) ? target.focusKey : undefined
  }
  // The group remembers its last button, and takes its first where the slide has no such one.
  const focusSlide = useEffectEvent((withoutScrolling: boolean) => {
    const hasButtons = buttons?.current?.querySelector('[data-focus-key]')
    if (!isCovered) setFocus(hasButtons ? buttonsKey : dotsKey, { withoutScrolling })
  })
  useLayoutEffect(() => {
    if (!hasPreferredFocus) return
    // Only a television's loader holds the focus for a list that answers late. Elsewhere the viewer may have moved it, or
    // have scrolled the page, which must not be pulled back.
    if (isTV() || !getLastDirection()) focusSlide(!isTV())
  }, [hasPreferredFocus])

  // Asked while drawing: afterwards the focused button may be gone.
  const wasOnButtons = ![undefined, dotsKey].includes(focusedKey())
  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows each move
  useLayoutEffect(() => {
    // A wheel or a finger scrolls the page and leaves the focus behind: it must not pull the page back.
    if (wasOnButtons) focusSlide(true)
  }, [position])

  // Told right after the focus has moved, within the same key press: no frame shows it on the invisible edge.
  // A held key turns no slide, or the pictures would flicker past.
  const onArrow = useEffectEvent((name: string, isRepeat: boolean) => {
    const key = focusedKey()
    if (key === undefined) return
    // The title must not change under a viewer who is choosing among its buttons.
    autoPlay.restart()
    if (key !== dotsKey) for (const fade of buttons?.current?.getAnimations() ?? []) fade.cancel()
    if (key === advanceKey) {
      if (isRepeat) focusSlide(true)
      else move(1)
    } else if (key === dotsKey && !isRepeat) {
      if (name === 'left' || name === 'right') move(name === 'left' ? -1 : 1)
    }
  })
  useEffect(() => {
    if (isCovered) return
    return onKey(({ name, phase }) => {
      if (phase === 'down' || phase === 'repeat') onArrow(name, phase === 'repeat')
    })
  }, [isCovered])
}
