import { expect, test, vi } from 'vitest'

const device = vi.hoisted(() => ({ isTV: true, route: 'Home' }))
vi.mock('../../base/app/layout/sizes', () => ({ s: (size: number) => size * 2 }))
vi.mock('../../base/app/device/platform', () => ({
  isTV: () => device.isTV,
  isWeb: () => false,
  isHandheld: () => !device.isTV,
}))
vi.mock('../../base/app/routes/currentScreen', () => ({ useCurrentScreenName: () => device.route }))

import { appStore } from '../../base/app/stores/appStore'
import { useProgressStyles, useRailStyles } from './elementStyles'

const buttons = [{ _id: 'tile', border_width: 1, border_radius: 20 }]
const withFocus = (borderWidth: number) => ({
  focus: { rails: { type: 'border', focus: { borderColor: 'red', borderWidth } } },
})

test.each([
  ['a television', true, 2, 4],
  ['a phone', false, 2, 2],
  ['a television without a focus border', true, 0, 2],
])('the corner radii of a tile fit its border on %s', (_, isTV, focusBorder, borderWidth) => {
  device.isTV = isTV
  const images = { margin: 3, background: '#123' }
  appStore.setState({ application: { components: { buttons }, theme: { ...withFocus(focusBorder), images } } })
  const styling = { components: { button: { _id: 'tile' } } }
  const styles = useRailStyles({ styling, elementType: 'Rails' })
  expect(styles).toMatchObject({
    pressableStyles: { borderWidth, borderRadius: 20 },
    imageBorderRadius: 14 - borderWidth,
    backdropBorderRadius: 20 - borderWidth,
  })
  expect(useRailStyles({ styling, elementType: 'Rails' })).toBe(styles)
  expect(useRailStyles({ styling, elementType: 'Rails', borderRadiusOverride: 4 }).imageBorderRadius).toBe(0)
})

test('a player has the progress colours of its own screen', () => {
  const styling = { override: { progress: { base_color: 'red', show_progress: false } } }
  const content = [{ kind: 'player_video', styling }]
  appStore.setState({ application: { screens: [{ type: 'Channel Player', content }] } })
  expect(useProgressStyles()).toEqual({ base: '#333333', progress: '#ffffff', showProgress: true })
  device.route = 'CatchupTV_Player'
  expect(useProgressStyles()).toEqual({ base: 'red', progress: '#ffffff', showProgress: false })
  expect(useProgressStyles({ overrides: { base_color: 'blue' } }).base).toBe('blue')
})
