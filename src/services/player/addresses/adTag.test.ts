import { afterAll, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'

afterAll(() => void vi.unstubAllGlobals())

/** Returns a function that builds the ad tag for the next start of a title. */
async function startWith(settings: object, platform = 'androidtv', isSetTopBox = false, adServer = 'https://ads.test') {
  stubPlatform(platform)
  Object.assign(window, { addresses: { adServer } })
  const { appStore } = await import('../../../base/app/stores/appStore')
  const { authStore } = await import('../../../base/app/stores/authStore')
  const { deviceStore } = await import('../../../base/app/stores/deviceStore')
  const { profileStore } = await import('../../../base/app/stores/profileStore')
  const { registerAdapters } = await import('../../content/adapters/registerAdapters')
  const { getCatoolaVast } = await import('./adTag')
  registerAdapters()
  const castoolavast = { publisher_id: 'pub', occurrence: 'eachtime', types: [{ name: 'Channels' }], ...settings }
  appStore.getState().setApplication({ screens: [{ type: 'Player', content: [{ castoolavast }] }] })
  authStore.setState({ userId: 'ada l' })
  deviceStore.setState({ uniqueId: 'd1', isSetTopBox })
  profileStore.setState({ currentProfile: { id: 'p1', consent: false } })
  return () => getCatoolaVast('c1', 'Channel One', 'genre', 10, 20, 30).replace(/bust=\d{4}/, 'bust=N')
}

const VIEWER = 'subscriber_id=ada%20l&device_type=5&device_id=d1&consent=false&profile_id=p1&operating_system=7&bust=N'
const CHANNEL = 'content_id=c1&channel=Channel%20One&genre=genre&start_ts=10&end=20'
const ITEM = 'content_id=c1&genre=genre&duration=30'

test.each([
  [{ type: 'Channels' }, 'position', 'v', CHANNEL],
  [{ type: 'Cams', single: false }, 'multiple', 'o', CHANNEL],
  [{ type: 'Movies', single: true }, 'multiple', 'v', ITEM],
  [{ type: 'CatchupTV' }, 'multiple', 'c', ITEM],
])(
  'with the settings %o, the ad tag requests "%s" ads for the content type "%s"',
  async (settings, placement, code, contentQuery) => {
    const nextAdTag = await startWith(settings)
    expect(nextAdTag()).toBe(
      `https://ads.test/pub/v2.5/ads/${placement}?${VIEWER}&content_type=${code}&${contentQuery}&vast_version=3.0`,
    )
  },
)

test.each([
  [{ occurrence: 'eachtime' }, 'xxxx'],
  [{ occurrence: 'onetime' }, 'x---'],
  [{ occurrence: 'everytime' }, 'x-x-'],
  [{ occurrence: undefined }, '----'],
  [{ types: [{ name: 'Movies' }] }, '----'],
])('with the settings %o, four starts in a row have ads (x) as in %s', async (settings, pattern) => {
  const nextAdTag = await startWith(settings)
  expect([nextAdTag(), nextAdTag(), nextAdTag(), nextAdTag()].map(tag => (tag ? 'x' : '-')).join('')).toBe(pattern)
})

test('without an ad server no title has ads', async () => {
  expect((await startWith({}, 'androidtv', false, ''))()).toBe('')
})

test.each([
  ['androidtv', true, '4', '5'],
  ['tizen', false, '5', '8'],
  ['web', true, '1', '1'],
  ['linux', false, '5', '0'],
])(
  'the platform %s (set-top box: %s) has the device type %s and the operating system %s',
  async (platform, isSetTopBox, type, system) => {
    const nextAdTag = await startWith({}, platform, isSetTopBox)
    expect(nextAdTag()).toMatch(new RegExp(`&device_type=${type}&.*&operating_system=${system}&`))
  },
)
