import { expect, test } from 'vitest'
import { Navigation, startNavigation } from '../app/routes/navigation'
import { authStore } from '../app/stores/authStore'
import { leavePage } from './leavePage'

test.each([
  ['Movies', true, 'Home'],
  ['Home', true, undefined],
  ['Downloads', true, undefined],
  ['Sharing', false, 'Language'],
  // Whatever profile was chosen before.
  ['Anonymous', true, undefined],
  ['LoginCode', false, undefined],
  ['Code', false, undefined],
])('with nothing beneath, %s (profile chosen: %s) leads back to %s', (page, profiled, to) => {
  startNavigation('Language')
  authStore.setState({ profiled })
  Navigation.reset({ routes: [{ name: page }] })
  expect(leavePage()).toBe(to !== undefined)
  expect(Navigation.getCurrentRoute()?.name).toBe(to ?? page)
})
