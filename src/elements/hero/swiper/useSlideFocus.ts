// Keeps the focus in the hero while its slides change, and lets the arrow keys change them.
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useIsCovered } from '../../../base/app/routes/page'
import { onKey } from '../../../base/host/input/keys'
import { getCurrentTarget, getLastDirection, setFocus } from '../../../kit/focus/focus'
import type { SwiperCore } from './useSwiperCore'

type Options = {
  hasPreferredFocus: boolean
  /** The group around the current slide's buttons. */
  buttons?: RefObject<HTMLElement | null>
  /** The focus key of that group, or of the dots if the slides have no such group. */
  buttonsKey: string
  dotsKey: string
  /** The focus key of an invisible target after the last button. */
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
  // The group focuses its last focused button, or its first one if the slide doesn't have that button.
  const focusSlide = useEffectEvent((withoutScrolling: boolean) => {
    const hasButtons = buttons?.current?.querySelector('[data-focus-key]')
    if (!isCovered) setFocus(hasButtons ? buttonsKey : dotsKey, { withoutScrolling })
  })
  useLayoutEffect(() => {
    if (!hasPreferredFocus) return
    // Except on televisions, the viewer may have moved the focus or scrolled while the hero's items were loading, and
    // must not be pulled back.
    if (isTV() || !getLastDirection()) focusSlide(!isTV())
  }, [hasPreferredFocus])

  // Read during the render, because the focused button may be unmounted afterwards.
  const wasOnButtons = ![undefined, dotsKey].includes(focusedKey())
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs with each change of the slide
  useLayoutEffect(() => {
    // Moves the focus without scrolling, because the viewer may have scrolled away from the hero.
    if (wasOnButtons) focusSlide(true)
  }, [position])

  // Called after the key has moved the focus.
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
