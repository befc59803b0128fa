import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../app/deployment/platform.fixture'

const TRACKERS = {
  impression_trackers: ['https://i.test/1', 7, 'javascript:alert(1)'],
  conversion_trackers: ['https://c.test'],
}
const WIDE = { creative_url: 'https://ads.test/wide.jpg', orientation: 'LANDSCAPE' }
const UPRIGHT = { creative_url: 'https://ads.test/upright.jpg', orientation: 'PORTRAIT' }

afterEach(() => void vi.unstubAllGlobals())

async function adServer(answer: () => Response | Promise<Response>, platform = 'androidtv') {
  stubPlatform(platform)
  Object.assign(window, { addresses: { adServer: 'https://ads.test' } })
  const asked: [address: string, options?: RequestInit][] = []
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    asked.push([address, options])
    if (address.startsWith('https://ads.test')) return answer()
    throw new Error('Nobody counts')
  })
  const { authStore } = await import('../../app/stores/authStore')
  const { deviceStore } = await import('../../app/stores/deviceStore')
  const { profileStore } = await import('../../app/stores/profileStore')
  authStore.setState({ userId: 'ann b' })
  deviceStore.setState({ uniqueId: 'tv 1' })
  return { asked, profileStore, ...(await import('./displayAds')) }
}

const reply = (value: object, status = 200) => new Response(JSON.stringify(value), { status })

test('an ad is asked for with the viewer and the device, and those who count hear of it without learning who', async () => {
  const { asked, getCastoolaAds, profileStore } = await adServer(() => reply({ creatives: [WIDE], ...TRACKERS }))
  expect(await getCastoolaAds('Home', { publisher_id: 'pub' })).toMatchObject({ creatives: [WIDE], click_url: '' })
  expect(asked[0]![0].replace(/bust=\d{4}$/, 'bust=')).toBe(
    'https://ads.test/pub/v2.5/ads/display?placement_name=billboard&subscriber_id=ann%20b&device_type=5&device_id=tv%201' +
      '&consent=true&profile_id=&operating_system=7&context=Home&bust=',
  )
  expect(asked.slice(1).map(([address]) => address)).toEqual(['https://i.test/1', 'https://c.test'])
  expect(asked[1]![1]).toMatchObject({ credentials: 'omit', referrerPolicy: 'no-referrer' })

  profileStore.setState({ currentProfile: { id: 'a1', consent: false } })
  await getCastoolaAds('Home', { publisher_id: 'pub' })
  expect(asked[3]![0]).toContain('&consent=false&profile_id=a1&')
})

test.each<[string, () => Response | Promise<Response>]>([
  ['refuses', () => reply({ creatives: [WIDE], ...TRACKERS }, 404)],
  ['answers with another success', () => reply({ creatives: [WIDE], ...TRACKERS }, 201)],
  ['sends a page', () => new Response('<html>')],
  ['is away', () => Promise.reject(new Error('offline'))],
])('a server that %s has no ad, and nobody counts one', async (_, answer) => {
  const { asked, getCastoolaAds } = await adServer(answer)
  expect(await getCastoolaAds('Home', { publisher_id: 'pub' })).toBeUndefined()
  expect(asked).toHaveLength(1)
})

test.each([
  ['androidtv', [UPRIGHT, WIDE], [WIDE]],
  ['android', [WIDE, UPRIGHT], [UPRIGHT]],
  ['android', [WIDE], undefined],
])('on %s an ad for the whole screen stands as the screen does', async (platform, creatives, shown) => {
  const { getFullscreenAd } = await adServer(() => reply({ creatives }), platform)
  expect((await getFullscreenAd('Loader', { publisher_id: 'pub' }))?.creatives).toEqual(shown)
})
