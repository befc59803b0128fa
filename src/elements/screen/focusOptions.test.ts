import { expect, test } from 'vitest'
import { navigationStore } from '../../base/app/stores/navigationStore'
import { getFocusOptions } from './focusOptions'

const focusKey = 'x'
const toTop = { focusKey, nextFocusUp: 'top-menu' }

test.each([
  ['Bottom Menu', '', { focusKey, nextFocusDown: ['menu-bottom'] }],
  ['Bottom Menu', 'settings-screen', { focusKey, nextFocusDown: ['menu-bottom'] }],
  ['Drawer', '', { focusKey, nextFocusLeft: ['side-menu'] }],
  ['Left Menu', 'settings-screen', { focusKey, nextFocusLeft: ['settings-buttons'] }],
  ['Split Menu', '', { ...toTop, nextFocusLeft: ['side-menu'] }],
  ['Top Menu', '', { ...toTop, trapFocusUp: false }],
  ['Top Left Menu', 'settings-screen', { ...toTop, nextFocusLeft: ['settings-buttons'], trapFocusUp: true }],
  ['Split Top + Bottom', '', {}],
])('with the menu "%s", content of kind "%s" has the focus options %o', (navigatorType, screenKind, expected) => {
  navigationStore.setState({ navigatorType })
  expect(getFocusOptions(focusKey, screenKind)).toEqual(expected)
})
