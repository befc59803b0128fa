import { expect, test } from 'vitest'
import { pageColors } from './pageColors'

const ON_DARK = { '--on-page': '#ffffff', '--black-page': '#000000' }

test.each([
  ['#0e1424', ON_DARK],
  [undefined, ON_DARK],
  ['rgba(0, 0, 0, 0.8)', ON_DARK],
  ['rgba(255, 255, 255, 0.1)', {}],
  ['#f7f4ee', { '--on-page': '#141414', '--black-page': '#f7f4ee' }],
])('a page of the colour %s', (ground, colors) => {
  expect(pageColors(ground)).toEqual(colors)
})
