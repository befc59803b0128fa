// Fades a hero's buttons out while the texts that they belong to change. They lie still above the slides, and can be
// pressed all the same.
import { type RefObject, useLayoutEffect, useRef } from 'react'

const FADE_MS = 150
/** Not quite 0, which would give up the layer. */
const FADED = 0.011

/** Ahead of a change that comes by itself. They stay faded until this is cancelled. */
export const fadeOutButtons = (buttons: HTMLElement | null) =>
  buttons?.animate({ opacity: FADED }, { duration: FADE_MS, fill: 'forwards' })

/** Out of sight, and back once the glide has nearly arrived, which it has after half of its time. */
export function buttonFadeKeyframes(
  from: number,
  glideMs: number,
): { frames: PropertyIndexedKeyframes; duration: number } {
  const gone = from * FADE_MS
  const returns = Math.max(gone, glideMs / 2)
  const duration = returns + FADE_MS
  // The browser refuses offsets that go back, be it by a rounding error.
  const offset = [0, gone / duration, returns / duration, 1]
  return { frames: { opacity: [from, FADED, FADED, 1], offset }, duration }
}

/** With each change. One that the viewer asks for doesn't wait for the buttons: they fade as it sets out. */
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
