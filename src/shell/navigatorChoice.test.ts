import { expect, test } from 'vitest'
import type { AppDescriptor } from '../schemas/descriptor'
import { chooseNavigatorType } from './navigatorChoice'

const nothing = { isTV: false, isTablet: false, isPhone: false, isBrowser: false }
const devices = {
  television: { ...nothing, isTV: true },
  tablet: { ...nothing, isTablet: true },
  mobile: { ...nothing, isPhone: true },
  browser: { ...nothing, isBrowser: true },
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
] as const)('%s asking for "%s" gets "%s"', (device, wish, expected) => {
  // The others ask for something else, so a mix-up shows.
  const others = { type: 'Split Menu' }
  const navigators = { television: others, tablet: others, mobile: others, browser: others, [device]: { type: wish } }
  expect(chooseNavigatorType(navigators as AppDescriptor['navigators'], devices[device])).toBe(expected)
})

test('a descriptor without navigators leaves the choice to the device', () => {
  expect(chooseNavigatorType(undefined, devices.browser)).toBe('Top Menu')
  expect(chooseNavigatorType(undefined, nothing)).toBe('Bottom Menu')
})
