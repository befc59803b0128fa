import { expect, test } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

const INFO = 'manual subscription messages support apps about devices logout updates refresh disclaimer'.split(' ')
const ALL =
  'Switch Profile,Manual,Registration,Subscription,Messages,Support,Apps,About,Devices,Logout,Updates,Refresh,Disclaimer'

test.each([
  { missing: [] as string[] },
  { userId: 'store_review', missing: ['Subscription', 'Messages', 'Support', 'Apps', 'Updates', 'Disclaimer'] },
  { connected: false, missing: ['Subscription', 'Apps', 'Devices'] },
  { platform: 'tizen', missing: ['Updates'] },
  { google_url: '', missing: ['Apps'] },
])('with all features enabled, the settings lack only the `missing` entries for %o', async given => {
  const { platform = 'androidtv', userId = 'anna', connected = true, google_url = 'store.example', missing } = given
  stubPlatform(platform)
  const { appStore } = await import('../../base/app/stores/appStore')
  const { authStore } = await import('../../base/app/stores/authStore')
  const { renderSettings } = await import('./entries')
  const settings = { enable_register: true, ...Object.fromEntries(INFO.map(name => [`show_info_${name}`, true])) }
  appStore.setState({ application: { settings, branding: { app_store_links: { google_url } } } })
  authStore.setState({ userId })
  expect(renderSettings(connected).map(({ menu }) => menu)).toEqual(
    ALL.split(',').filter(menu => !missing.includes(menu)),
  )
})
