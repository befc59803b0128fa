import { createElement } from 'react'
import { expect, onTestFinished, test } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'
import { mount } from '../../base/app/mount.fixture'
import { resolveBackAction } from './useScreenBack'

test.each([
  ['Home', 'Home', {}, 'none'],
  ['Movies', 'Movies', {}, 'back'],
  ['Movies', 'Movies', { canGoBack: false }, 'Home'],
  ['Movies', 'Movies', { isOffline: true }, 'Downloads'],
  ['Downloads', 'Downloads', { isOffline: true }, 'none'],
  ['Search', 'Search', {}, 'none'],
  ['TV Guide', 'TV Guide', {}, 'none'],
  ['Movie', 'Movie Details', {}, 'back'],
  ['Movie', 'Movie Details', { canGoBack: false }, 'none'],
  ['Categories', undefined, {}, 'back'],
])('back on %s with the screen %s and %o leads to: %s', (type, screenType, situation, step) => {
  expect(resolveBackAction({ type, screenType, isOffline: false, canGoBack: true, ...situation })).toBe(step)
})

type HostProps = { useBack: (type: string, screen: { type: string }) => void; type: string }

function Host({ useBack, type }: HostProps) {
  useBack(type, { type })
  return null
}

test.each([
  ['android', ['Downloads'], 'Downloads'],
  ['android', ['Home', 'Movies'], 'Downloads'],
  ['web', ['Downloads'], 'Downloads'],
  ['web', ['Home', 'Movies'], 'Home'],
])('on a network without internet access, back on %s from %j leads to %s', async (platform, pages, expected) => {
  stubPlatform(platform)
  const { deviceStore } = await import('../../base/app/stores/deviceStore')
  const { Navigation, startNavigation } = await import('../../base/app/routes/navigation')
  const { pressBack } = await import('../../base/host/input/backKey')
  const { useScreenBack } = await import('./useScreenBack')
  deviceStore.setState({ isConnectedToNetwork: false })
  const [first = '', ...others] = pages
  onTestFinished(startNavigation(first))
  for (const page of others) Navigation.navigate(page)
  mount(createElement(Host, { useBack: useScreenBack, type: pages.at(-1) ?? '' }))
  Object.assign(window, { navigator: { onLine: true } })
  pressBack()
  expect(Navigation.getCurrentRoute()?.name).toBe(expected)
})
