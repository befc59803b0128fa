import { expect, test } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'
import { Navigation, startNavigation } from '../../base/app/routes/navigation'
import { authStore } from '../../base/app/stores/authStore'
import { leavePage } from './leavePage'

test.each([
  ['Movies', true, 'Home'],
  ['Home', true, undefined],
  ['Sharing', false, 'Language'],
  // An anonymous viewer stays on this page, even if a profile was chosen before.
  ['Anonymous', true, undefined],
  ['LoginCode', false, undefined],
  ['Code', false, undefined],
])('without a page below it, leaving %s (profile chosen: %s) opens %s', (page, profiled, to) => {
  startNavigation('Language')
  authStore.setState({ profiled })
  Navigation.reset({ routes: [{ name: page }] })
  expect(leavePage()).toBe(to !== undefined)
  expect(Navigation.getCurrentRoute()?.name).toBe(to ?? page)
})

test.each([
  ['Downloads', false, undefined],
  ['Movies', false, 'Downloads'],
  ['Downloads', true, 'Home'],
])('on a phone, leaving %s (connected: %s) opens %s', async (page, isConnectedToNetwork, to) => {
  stubPlatform('android')
  const phone = await import('../../base/app/routes/navigation')
  const { deviceStore } = await import('../../base/app/stores/deviceStore')
  const { authStore: account } = await import('../../base/app/stores/authStore')
  const { leavePage: leave } = await import('./leavePage')
  account.setState({ profiled: true })
  deviceStore.setState({ isConnectedToNetwork })
  phone.startNavigation(page)
  expect(leave()).toBe(to !== undefined)
  expect(phone.Navigation.getCurrentRoute()?.name).toBe(to ?? page)
})
