// Fades a hero's buttons out while the slide behind them changes.
import { type RefObject, useLayoutEffect, useRef } from 'react'
import { FADED_OUT_OPACITY } from '../../../base/app/constants'

const FADE_MS = 150

/** The buttons stay faded after the animation. */
export const fadeOutButtons = (buttons: HTMLElement | null) =>
  buttons?.animate({ opacity: FADED_OUT_OPACITY }, { duration: FADE_MS, fill: 'forwards' })

/** Keyframes that fade the buttons out from the opacity `from`, and in again. */
export function buttonFadeKeyframes(
  from: number,
  glideMs: number,
): { frames: PropertyIndexedKeyframes; duration: number } {
  const fadeOutMs = from * FADE_MS
  // Not before the end of the fade-out, because browsers reject unsorted offsets.
  const fadeInAt = Math.max(fadeOutMs, glideMs / 2)
  const duration = fadeInAt + FADE_MS
  const offset = [0, fadeOutMs / duration, fadeInAt / duration, 1]
  return { frames: { opacity: [from, FADED_OUT_OPACITY, FADED_OUT_OPACITY, 1], offset }, duration }
}

/** Fades the buttons when the slide changes. */
export function useButtonFade(buttons: RefObject<HTMLElement | null>, position: number, glideMs: number): void {
  const shown = useRef(position)
  useLayoutEffect(() => {
    const element = buttons.current
    const hasChanged = shown.current !== position
    shown.current = position
    if (!hasChanged || !element) return
    const { frames, duration } = buttonFadeKeyframes(Number(getComputedStyle(element).opacity), glideMs)
    for (const fade of element.getAnimations()) fade.cancel()
    element.animate(frames, duration)
  }, [buttons, position, glideMs])
}
