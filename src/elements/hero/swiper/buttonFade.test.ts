/*
 * Checks that the offsets of the fade's keyframes never decrease, whatever opacity an interrupted
 * fade starts from.
 */
import { expect, test } from 'vitest'
import { buttonFadeKeyframes } from './buttonFade'

// At 0 ms, the fade-in starts just when the fade-out ends.
test.each([0, 700])('a fade can start at any opacity, with a slide animation of %i ms', glideMs => {
  for (let from = 0.011; from <= 1; from += 0.001) {
    const { offset } = buttonFadeKeyframes(from, glideMs).frames
    // Browsers throw for unsorted offsets.
    expect(offset).toEqual([...(offset as number[])].sort((a, b) => a - b))
  }
})
