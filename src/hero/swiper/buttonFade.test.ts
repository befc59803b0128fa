import { expect, test } from 'vitest'
import { buttonFadeKeyframes } from './buttonFade'

test.each([0, 700])('buttons caught at any point of their fade set out anew, with a glide of %i ms', glideMs => {
  for (let from = 0.011; from <= 1; from += 0.001) {
    const { offset } = buttonFadeKeyframes(from, glideMs).frames
    // The browser throws for others, which would take the whole hero away.
    expect(offset).toEqual([...(offset as number[])].sort((a, b) => a - b))
  }
})
