import { expect, test } from 'vitest'
import { mediaBox, resolveStickyBarVisible } from './portraitGeometry'

test.each([
  ['square', false, 360, 360],
  ['poster', false, 280, 420],
  ['square', true, 360, 203],
  ['poster', true, 280, 158],
] as const)(
  'on a page of 400 pixels, a %s cover (as video: %s) measures %i by %i',
  (shape, isVideo, coverWidth, mediaHeight) => {
    expect(mediaBox(400, shape, isVideo)).toEqual({ coverWidth, mediaHeight })
  },
)

test.each([
  [false, 500, false],
  [false, 501, true],
  [true, 491, true],
  [true, 490, false],
])('the sticky bar (visible: %s), after scrolling to %i, is visible: %s', (wasVisible, offset, expected) => {
  expect(resolveStickyBarVisible(offset, 500, wasVisible, 10)).toBe(expected)
})
