import { expect, test } from 'vitest'
import { legibleColorOnTag } from './contrast'

test.each([
  ['a dark text on a dark tag becomes white', '#2f6580', '#1c2430', '#ffffff'],
  ['a dark text on a red tag becomes white', '#c2452d', '#1c2430', '#ffffff'],
  ['a white text on a yellow tag becomes black', '#ffd91a', '#ffffff', '#141414'],
  ['a white text on the default red stays white', '#ff0000', '#ffffff', '#ffffff'],
  ['a cream text on a red tag keeps its colour', '#c2452d', '#f6f1e7', '#f6f1e7'],
  ['a legible text keeps its colour', '#2f6580', '#f6f1e7', '#f6f1e7'],
  ['a text on an unknown colour keeps its colour', 'crimson', '#1c2430', '#1c2430'],
])('%s', (_, background, color, expected) => {
  expect(legibleColorOnTag(background, color)).toBe(expected)
})
