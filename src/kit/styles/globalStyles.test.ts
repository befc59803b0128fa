import { expect, test, vi } from 'vitest'

const device = vi.hoisted(() => ({ isPhone: false, scale: 2 }))
vi.mock('../../base/app/layout/sizes', () => ({ s: (size: number) => size * device.scale }))
vi.mock('../../base/app/device/platform', () => ({ isHandheld: () => device.isPhone }))

import { appStore } from '../../base/app/stores/appStore'
import { getFocusStylesWithOverride } from './focusStyles'
import { getGlobalStyles } from './globalStyles'

const styles = getGlobalStyles()

test('a button has the style of its record, with a scaled border', () => {
  const buttons = [
    { _id: 'a', border_width: '2', text_color: '', text_bold: false },
    { _id: 'b', background_color: '#123', border_color: '#456', border_radius: 4 },
  ]
  appStore.setState({ application: { components: { buttons } } })
  expect(styles.getPressable('a')).toEqual({
    backgroundColor: 'transparent',
    borderColor: 'transparent',
    borderRadius: 2,
    borderWidth: 4,
  })
  expect(styles.getPressableText('a')).toEqual({ color: '#ffffff', text_bold: false })
  expect(styles.getPressable('b')).toMatchObject({ backgroundColor: '#123', borderRadius: 4, borderWidth: 0 })
  expect(styles.getPressableText('b').color).toBeUndefined()
  expect(styles.getPressable('c')).toMatchObject({ backgroundColor: '#000000', borderRadius: 2, borderWidth: 0 })

  expect(styles.getPressable('a')).toBe(styles.getPressable('a'))
  device.scale = 3
  expect(styles.getPressable('a').borderWidth).toBe(6)
  device.scale = 2
})

test('the style without an _id is for all controls that refer to none', () => {
  const buttons = [{ _id: 'a', background_color: '#123' }, { background_color: '#456' }]
  appStore.setState({ application: { components: { buttons } } })
  expect(styles.getPressable('a').backgroundColor).toBe('#123')
  expect(styles.getPressable(undefined).backgroundColor).toBe('#456')
})

test('without a descriptor, controls have default styles', () => {
  appStore.setState({ application: {} })
  expect(styles.getInput('')).toMatchObject({ placeholder_color: '#999999', icon_color: '#ffffff' })
  expect(styles.getModal('x')).toMatchObject({ background_color: '#000000', title_color: '#ffffff' })
  expect(styles.getSelected('Menus')).toEqual({ text_color: '#ffffff' })
  expect(styles.getSelected('Rails')).toMatchObject({ background_color: '#999999' })
})

test.each([
  ['no theme', undefined],
  ['focus styles without a type', { focus: { rails: {}, buttons: { focus: { borderWidth: 2 } } } }],
])('with %s the focus can still be seen', (_, theme) => {
  appStore.setState({ application: { theme } })
  const filled = { type: 'background', focus: { backgroundColor: '#999999' }, focusBorderHeight: 0 }
  expect(getFocusStylesWithOverride('Buttons')).toMatchObject(filled)
  expect(getFocusStylesWithOverride('Curtains')).toMatchObject(filled)
  expect(getFocusStylesWithOverride('Rails').type).toBe('scale')
  expect(getFocusStylesWithOverride('Rails', { rails: { type: 'border' } }).type).toBe('border')
})

test.each([
  ['Rails', 'background', {}, 'background_with_border', '#00f'],
  ['Grids', 'scale', { scale: 1 }, 'border', '#00f'],
  ['Grids', 'scale_with_border', { scale: 1 }, 'border', '#00f'],
  ['Menus', 'scale_with_border', { borderWidth: 2 }, 'border', '#f00'],
  ['Grids', 'border', {}, 'border', '#f00'],
  ['Grids', 'border', { borderColor: 'transparent' }, 'border', '#00f'],
  ['Buttons', 'sparkle', { backgroundColor: undefined }, 'border', '#f00'],
  ['Buttons', 'background', {}, 'background', '#f00'],
])('%s whose focus is "%s" with %j show it by "%s" in %s', (element, type, state, shown, borderColor) => {
  const focus = { borderColor: '#f00', backgroundColor: '#00f', ...state }
  appStore.setState({ application: { theme: { focus: { [element.toLowerCase()]: { type, focus } } } } })
  const { type: shownType, focus: shownFocus } = getFocusStylesWithOverride(element)
  expect([shownType, shownFocus.borderColor]).toEqual([shown, borderColor])
  if (shownType !== type) expect(shownFocus.borderWidth).toBe(4)
})

test('only rails can override the focus style', () => {
  const block = { type: 'border', focus: { duration: 150, borderColor: 'red', borderWidth: 2, textColor: 'blue' } }
  appStore.setState({ application: { theme: { focus: { rails: block, buttons: block } } } })
  const overrides = { rails: { type: 'scale', focus: { borderColor: 'green', borderWidth: 4 } } }

  expect(getFocusStylesWithOverride('Buttons', overrides)).toEqual({
    type: 'border',
    focus: { duration: 150, borderColor: 'red', borderWidth: 4, textColor: 'blue' },
    blur: { borderWidth: 0, backgroundColor: 'transparent' },
    focusBorderHeight: 2,
  })
  expect(getFocusStylesWithOverride('Rails', overrides)).toMatchObject({
    type: 'scale',
    focus: { duration: 150, borderColor: 'green', borderWidth: 8, textColor: 'blue' },
    focusBorderHeight: 2,
  })
  expect(getFocusStylesWithOverride('Rails', overrides)).toBe(getFocusStylesWithOverride('Rails', overrides))
})

test('on a phone the focus border covers nothing of an image', () => {
  device.isPhone = true
  appStore.setState({ application: { theme: { focus: { grids: { type: 'border', focus: { borderWidth: 2 } } } } } })
  expect(getFocusStylesWithOverride('Grids')).toMatchObject({ focus: { borderWidth: 4 }, focusBorderHeight: 0 })
  device.isPhone = false
})
