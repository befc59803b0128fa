import { expect, test } from 'vitest'
import { legibleOnTag } from './contrast'

test.each([
  ['a dark text on a dark tag', '#2f6580', '#1c2430', '#ffffff'],
  ['a dark text on a red tag', '#c2452d', '#1c2430', '#ffffff'],
  ['a white text on a yellow tag', '#ffd91a', '#ffffff', '#141414'],
  ['a white text on the usual red', '#ff0000', '#ffffff', '#ffffff'],
  ['a cream text on a red tag', '#c2452d', '#f6f1e7', '#f6f1e7'],
  ['a text that can be read', '#2f6580', '#f6f1e7', '#f6f1e7'],
  ['a ground that is no known colour', 'crimson', '#1c2430', '#1c2430'],
])('%s', (_, ground, color, expected) => {
  expect(legibleOnTag(ground, color)).toBe(expected)
})
