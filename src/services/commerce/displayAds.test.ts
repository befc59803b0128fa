import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

const TRACKERS = {
  impression_trackers: ['https://i.test/1', 7, 'javascript:alert(1)'],
  conversion_trackers: ['https://c.test'],
}
const WIDE = { creative_url: 'https://ads.test/wide.jpg', orientation: 'LANDSCAPE' }
const UPRIGHT = { creative_url: 'https://ads.test/upright.jpg', orientation: 'PORTRAIT' }

afterEach(() => void vi.unstubAllGlobals())

async function adServer(
  respond: () => Response | Promise<Response>,
  platform = 'androidtv',
  address: string | undefined = 'https://ads.test',
) {
  stubPlatform(platform)
  Object.assign(window, { addresses: { adServer: address } })
  const requests: [address: string, options?: RequestInit][] = []
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    requests.push([address, options])
    if (address.startsWith('https://ads.test')) return respond()
    throw new Error('Nobody counts')
  })
  const { authStore } = await import('../../base/app/stores/authStore')
  const { deviceStore } = await import('../../base/app/stores/deviceStore')
  const { profileStore } = await import('../../base/app/stores/profileStore')
  authStore.setState({ userId: 'ann b' })
  deviceStore.setState({ uniqueId: 'tv 1' })
  return { requests, profileStore, ...(await import('./displayAds')) }
}

const jsonResponse = (value: object, status = 200) => new Response(JSON.stringify(value), { status })

test('an ad is requested with the viewer and the device, but its trackers do not learn who they are', async () => {
  const { requests, getCastoolaAds, profileStore } = await adServer(() =>
    jsonResponse({ creatives: [WIDE], ...TRACKERS }),
  )
  expect(await getCastoolaAds('Home', { publisher_id: 'pub' })).toMatchObject({ creatives: [WIDE], click_url: '' })
  expect(requests[0]![0].replace(/bust=\d{4}$/, 'bust=')).toBe(
    'https://ads.test/pub/v2.5/ads/display?placement_name=billboard&subscriber_id=ann%20b&device_type=5&device_id=tv%201' +
      '&consent=true&profile_id=&operating_system=7&context=Home&bust=',
  )
  expect(requests.slice(1).map(([address]) => address)).toEqual(['https://i.test/1', 'https://c.test'])
  expect(requests[1]![1]).toMatchObject({ credentials: 'omit', referrerPolicy: 'no-referrer' })

  profileStore.setState({ currentProfile: { id: 'a1', consent: false } })
  await getCastoolaAds('Home', { publisher_id: 'pub' })
  expect(requests[3]![0]).toContain('&consent=false&profile_id=a1&')
})

test.each<[string, () => Response | Promise<Response>]>([
  ['responds with an error', () => jsonResponse({ creatives: [WIDE], ...TRACKERS }, 404)],
  ['responds with another success status', () => jsonResponse({ creatives: [WIDE], ...TRACKERS }, 201)],
  ['sends a page', () => new Response('<html>')],
  ['is unreachable', () => Promise.reject(new Error('offline'))],
])('an ad server that %s has no ad, and no tracker is notified', async (_, respond) => {
  const { requests, getCastoolaAds } = await adServer(respond)
  expect(await getCastoolaAds('Home', { publisher_id: 'pub' })).toBeUndefined()
  expect(requests).toHaveLength(1)
})

test('without an ad server nothing is requested', async () => {
  const { requests, getCastoolaAds } = await adServer(() => jsonResponse({ creatives: [WIDE] }), 'androidtv', '')
  expect([await getCastoolaAds('Home', { publisher_id: 'pub' }), requests]).toEqual([undefined, []])
})

test.each([
  ['androidtv', [UPRIGHT, WIDE], [WIDE]],
  ['android', [WIDE, UPRIGHT], [UPRIGHT]],
  ['android', [WIDE], undefined],
])('on %s a full-screen ad has the orientation of the screen', async (platform, creatives, shown) => {
  const { getFullscreenAd } = await adServer(() => jsonResponse({ creatives }), platform)
  expect((await getFullscreenAd('Loader', { publisher_id: 'pub' }))?.creatives).toEqual(shown)
})
