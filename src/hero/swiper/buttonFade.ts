// The buttons lie still above the slides, and are out of sight while the texts that they belong to change.
// They can be pressed all the same.
import { type RefObject, useLayoutEffect, useRef } from 'react'

const FADE_MS = 150
/** Not quite 0, which would give up the layer. */
const FADED = 0.011

/** Ahead of a change that comes by itself. They stay faded until this is cancelled. */
export const fadeOutButtons = (buttons: HTMLElement | null) =>
  buttons?.animate({ opacity: FADED }, { duration: FADE_MS, fill: 'forwards' })

/** With each change. One that the viewer asks for doesn't wait for the buttons: they fade as it sets out. */
export function useButtonFade(buttons: RefObject<HTMLElement | null>, position: number, glideMs: number): void {
  const shown = useRef(position)
  useLayoutEffect(() => {
    const element = buttons.current
    const hasChanged = shown.current !== position
    shown.current = position
    if (!hasChanged || !element) return
    const from = Number(getComputedStyle(element).opacity)
    const gone = from * FADE_MS
    // After half of its time a glide has nearly arrived.
    const duration = Math.max(gone, glideMs / 2) + FADE_MS
    for (const fade of element.getAnimations()) fade.cancel()
    element.animate(
      { opacity: [from, FADED, FADED, 1], offset: [0, gone / duration, 1 - FADE_MS / duration, 1] },
      duration,
    )
  }, [buttons, position, glideMs])
}
