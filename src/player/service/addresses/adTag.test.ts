import { afterAll, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../app/deployment/platform.fixture'

afterAll(() => void vi.unstubAllGlobals())

/** A new run of the application. The returned function asks for an ad. */
async function startWith(settings: object, platform = 'androidtv', isSetTopBox = false) {
  stubPlatform(platform)
  const { appStore } = await import('../../../app/stores/appStore')
  const { authStore } = await import('../../../app/stores/authStore')
  const { deviceStore } = await import('../../../app/stores/deviceStore')
  const { profileStore } = await import('../../../app/stores/profileStore')
  const { registerAdapters } = await import('../../../content/adapters/registerAdapters')
  const { getCatoolaVast } = await import('./adTag')
  registerAdapters()
  const castoolavast = { publisher_id: 'pub', occurrence: 'eachtime', types: [{ name: 'Channels' }], ...settings }
  appStore.setState({ application: { screens: [{ type: 'Player', content: [{ castoolavast }] }] } as never })
  authStore.setState({ userId: 'ada l' })
  deviceStore.setState({ uniqueId: 'd1', isSetTopBox })
  profileStore.setState({ currentProfile: { id: 'p1', consent: false } })
  return () => getCatoolaVast('c1', 'Channel One', 'genre', 10, 20, 30).replace(/bust=\d{4}/, 'bust=N')
}

const WHO = 'subscriber_id=ada%20l&device_type=5&device_id=d1&consent=false&profile_id=p1&operating_system=7&bust=N'
const OF_CHANNEL = 'content_id=c1&channel=Channel%20One&genre=genre&start_ts=10&end=20'
const OF_ITEM = 'content_id=c1&genre=genre&duration=30'

test.each([
  [{ type: 'Channels' }, 'position', 'v', OF_CHANNEL],
  [{ type: 'Cams', single: false }, 'multiple', 'o', OF_CHANNEL],
  [{ type: 'Movies', single: true }, 'multiple', 'v', OF_ITEM],
  [{ type: 'CatchupTV' }, 'multiple', 'c', OF_ITEM],
])('the settings %o ask for "%s" ads of the kind "%s"', async (settings, placement, code, what) => {
  const ask = await startWith(settings)
  expect(ask()).toBe(`/pub/v2.5/ads/${placement}?${WHO}&content_type=${code}&${what}&vast_version=3.0`)
})

test.each([
  [{ occurrence: 'eachtime' }, 'xxxx'],
  [{ occurrence: 'onetime' }, 'x---'],
  [{ occurrence: 'everytime' }, 'x-x-'],
  [{ occurrence: undefined }, '----'],
  [{ types: [{ name: 'Movies' }] }, '----'],
])('with %o the ads of four starts are %s', async (settings, pattern) => {
  const ask = await startWith(settings)
  expect([ask(), ask(), ask(), ask()].map(tag => (tag ? 'x' : '-')).join('')).toBe(pattern)
})

test.each([
  ['androidtv', true, '4', '5'],
  ['tizen', false, '5', '8'],
  ['web', true, '1', '1'],
  ['linux', false, '5', '0'],
])('%s (a box: %s) is a device of type %s with system %s', async (platform, isSetTopBox, type, system) => {
  const ask = await startWith({}, platform, isSetTopBox)
  expect(ask()).toMatch(new RegExp(`&device_type=${type}&.*&operating_system=${system}&`))
})
