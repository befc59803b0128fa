import { act, createElement } from 'react'
import { expect, test } from 'vitest'
import { stubPlatform } from '../../app/deployment/platform.fixture'
import { s } from '../../app/layout/sizes'
import { mount } from '../../app/mount.fixture'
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

type HostProps = { usePlacement: () => { slideSign: number }; onDraw: (slideSign: number) => void }

function Host({ usePlacement, onDraw }: HostProps) {
  onDraw(usePlacement().slideSign)
  return null
}

test("a browser that turns out to be a phone's has its toasts below", async () => {
  stubPlatform('web')
  const { deviceStore } = await import('../../app/stores/deviceStore')
  const { uiStore } = await import('../../app/stores/uiStore')
  const { useToastPlacement } = await import('./toastPlacement')
  const signs: number[] = []
  mount(createElement(Host, { usePlacement: useToastPlacement, onDraw: sign => signs.push(sign) }))
  deviceStore.setState({ isPwa: true })
  act(() => uiStore.setState({ hideNavbar: true }))
  expect(signs).toEqual([-1, 1])
})
