import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { PromotionsAds } from './PromotionsAds'

const kit = vi.hoisted(() => ({
  Box: ({ children }: { children?: ReactNode }) => children,
  presses: [] as (() => void)[],
  isTV: true,
}))
vi.mock('../../../base/app/device/platform', async original => ({
  ...(await original<object>()),
  isTV: () => kit.isTV,
}))
vi.mock('../../../kit/focus/primitives', async original => ({ ...(await original<object>()), View: kit.Box }))
vi.mock('../../../kit/focus/FocusGroup', () => ({ FocusGroup: kit.Box }))
vi.mock('../../../kit/components/Pressable', () => ({
  Pressable({ onPress }: { onPress?: () => void }) {
    if (onPress) kit.presses.push(onPress)
    return null
  },
}))

test.each([
  ['does not leave the application on a television', true, 0],
  ['opens its web page on other devices', false, 1],
])("a press on the operator's image %s", (_what, isTV, times) => {
  Object.assign(kit, { isTV, presses: [] })
  mount(<PromotionsAds styling={{ image_url: 'https://shop.example/ad.png', url: 'https://shop.example/' }} />)
  const open = vi.fn()
  Object.assign(window, { open })
  for (const press of kit.presses) press()
  expect(open).toHaveBeenCalledTimes(times)
})
