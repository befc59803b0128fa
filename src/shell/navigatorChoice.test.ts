import { expect, test } from 'vitest'
import type { AppDescriptor } from '../base/schemas/descriptor'
import { chooseNavigatorType } from './navigatorChoice'

const unknownDevice = { isTV: false, isTablet: false, isPhone: false, isBrowser: false }
const devices = {
  television: { ...unknownDevice, isTV: true },
  tablet: { ...unknownDevice, isTablet: true },
  mobile: { ...unknownDevice, isPhone: true },
  browser: { ...unknownDevice, isBrowser: true },
}

test.each([
  ['television', 'Left Menu', 'Left Menu'],
  ['television', 'Split', 'Drawer'],
  ['television', 'Top Large Menu', 'Drawer'],
  ['television', 'Split Top + Bottom', 'Drawer'],
  ['television', undefined, 'Drawer'],
  ['mobile', 'Split Top + Bottom', 'Bottom Menu'],
  ['mobile', 'Top Left Menu', 'Bottom Menu'],
  ['mobile', 'Top Menu', 'Top Menu'],
  ['tablet', 'Split Top + Bottom', 'Split Top + Bottom'],
  ['tablet', undefined, 'Left Menu'],
  ['browser', 'Split Top + Bottom', 'Split Top + Bottom'],
  ['browser', 'constructor', 'Top Menu'],
] as const)('a %s with the menu type "%s" in its descriptor gets "%s"', (device, type, expected) => {
  // The other devices have a different type, so that a mix-up would be noticed.
  const others = { type: 'Split Menu' }
  const navigators = { television: others, tablet: others, mobile: others, browser: others, [device]: { type } }
  expect(chooseNavigatorType(navigators as AppDescriptor['navigators'], devices[device])).toBe(expected)
})

test('without navigators in the descriptor, each device gets its default menu', () => {
  expect(chooseNavigatorType(undefined, devices.browser)).toBe('Top Menu')
  expect(chooseNavigatorType(undefined, unknownDevice)).toBe('Bottom Menu')
})
