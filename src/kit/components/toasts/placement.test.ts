import { act, createElement } from 'react'
import { expect, test } from 'vitest'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'
import { s } from '../../../base/app/layout/sizes'
import { mount } from '../../../base/app/mount.fixture'
import { getToastPlacement } from './placement'

test.each([
  ['above the menu', 80, 0, 80],
  ['above a keyboard that is higher than the menu', 80, 300, 300],
  ['above the menu that is higher than the keyboard', 80, 40, 80],
])('in portrait orientation, a toast is %s and slides up', (_, bottomBand, keyboardHeight, bottom) => {
  const { wrapper, slideSign } = getToastPlacement('portrait', { bottomBand, insets: { top: 30 }, keyboardHeight })
  expect([wrapper.bottom, slideSign]).toEqual([bottom + s(20), 1])
})

test('in landscape orientation, a toast is below the top inset and slides down', () => {
  const { wrapper, slideSign } = getToastPlacement('landscape', { bottomBand: 80, insets: { top: 30 } })
  expect([wrapper.top, slideSign]).toEqual([30 + s(40), -1])
})

type HostProps = { usePlacement: () => { slideSign: number }; onRender: (slideSign: number) => void }

function Host({ usePlacement, onRender }: HostProps) {
  onRender(usePlacement().slideSign)
  return null
}

test('toasts are at the bottom once a browser turns out to be on a phone', async () => {
  stubPlatform('web')
  const { deviceStore } = await import('../../../base/app/stores/deviceStore')
  const { uiStore } = await import('../../../base/app/stores/uiStore')
  const { useToastPlacement } = await import('./placement')
  const signs: number[] = []
  mount(createElement(Host, { usePlacement: useToastPlacement, onRender: sign => signs.push(sign) }))
  deviceStore.setState({ isPwa: true })
  act(() => uiStore.setState({ hideNavbar: true }))
  expect(signs).toEqual([-1, 1])
})
