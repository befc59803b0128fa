import { expect, test } from 'vitest'
import { overPictures, pageColors } from './pageColors'

const colors = (text: string, quiet: string, black: string) => ({
  color: text,
  '--on-page': text,
  '--quiet-on-page': quiet,
  '--black-page': black,
})
const ON_DARK = colors('#ffffff', 'initial', '#000000')

test.each([
  ['#0e1424', ON_DARK],
  ['rgba(0, 0, 0, 0.8)', ON_DARK],
  ['rgba(255, 255, 255, 0.1)', {}],
  ['transparent', {}],
  [undefined, {}],
  ['#f7f4ee', colors('#141414', '#5c5c5c', '#f7f4ee')],
])('a page of the colour %s', (ground, expected) => {
  expect(pageColors(ground)).toEqual(expected)
})

test.each([
  ['#1c2430', '#ffffff'],
  ['#f6f1e7', '#f6f1e7'],
  ['#f2a65e', '#f2a65e'],
  ['var(--on-page, #ffffff)', 'var(--on-page, #ffffff)'],
  ['', ''],
  [undefined, '#ffffff'],
])("the descriptor's %s becomes %s over a picture", (color, expected) => {
  expect(overPictures(color)).toBe(expected)
})
