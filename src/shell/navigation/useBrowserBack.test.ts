import { createElement } from 'react'
import { expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'
import { mount } from '../../base/app/mount.fixture'

function Host({ useBackButton }: { useBackButton: () => void }) {
  useBackButton()
  return null
}

test('the back button leaves the site from the downloads only without a connection', async () => {
  stubPlatform('android')
  const pushState = vi.fn()
  vi.stubGlobal('history', { state: null, pushState })
  vi.stubGlobal('location', { href: '' })
  const { deviceStore } = await import('../../base/app/stores/deviceStore')
  const { startNavigation } = await import('../../base/app/routes/navigation')
  const { useBrowserBack } = await import('./useBrowserBack')
  deviceStore.setState({ isConnectedToNetwork: false })
  startNavigation('Downloads')
  mount(createElement(Host, { useBackButton: useBrowserBack }))
  await new Promise(resolve => setTimeout(resolve, 5))
  expect(pushState).not.toHaveBeenCalled()
  deviceStore.setState({ isConnectedToNetwork: true })
  await vi.waitFor(() => expect(pushState).toHaveBeenCalled())
})
