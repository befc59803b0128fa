import { expect, test } from 'vitest'
import { s } from '../../app/layout/sizes'
import { getToastPlacement } from './toastPlacement'

test.each([
  ['above the menu', 80, 0, 80],
  ['above a keyboard that is higher than the menu', 80, 300, 300],
  ['above the menu that is higher than the keyboard', 80, 40, 80],
])('upright, a toast stands %s and comes from below', (_, bottomBand, keyboardHeight, bottom) => {
  const { wrapper, slideSign } = getToastPlacement('portrait', { bottomBand, insets: { top: 30 }, keyboardHeight })
  expect([wrapper.bottom, slideSign]).toEqual([bottom + s(20), 1])
})

test('across, it stands under the top inset and comes from above', () => {
  const { wrapper, slideSign } = getToastPlacement('landscape', { bottomBand: 80, insets: { top: 30 } })
  expect([wrapper.top, slideSign]).toEqual([30 + s(40), -1])
})
