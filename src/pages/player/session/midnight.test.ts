import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { epgDateText, guideDayKey } from '../../../services/content/guide/epgBundles'
import { files, stubStorage } from '../../../services/content/storage.fixture'
import { createSession } from './session'
import { startPlayer, stopPlayer } from './start'

vi.mock('../../../kit/focus/focus', () => ({ getCurrentFocus: () => undefined, setFocus() {} }))

const MINUTE = 60_000
const midnight = new Date(2027, 0, 1).getTime()

beforeAll(registerAdapters)
beforeEach(() => {
  vi.useFakeTimers({ now: midnight - MINUTE })
  stubStorage(['Channels'])
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const morning = { i: 'breakfast', s: midnight / 1000 + 6 * 3600, e: midnight / 1000 + 7 * 3600 }

test.each([
  // The new guide has no programme at midnight.
  [undefined, [{ i: 'a', epg: [morning] }]],
  ['lock', 503],
  ['lock', 404],
])(
  'a channel that is locked before midnight has the gate %s after it, if the new guide loads as %j',
  async (gate, guideFile) => {
    const { application } = appStore.getState()
    const ratings = [{ name: '18', type: 'Adults 18+' }]
    appStore.setState({
      application: { ...application, settings: { agerating: { ratings } } },
      product: { bundles: { channels: ['li1'] } },
    })
    profileStore.setState({ currentProfile: { id: 'k', parental: { index: 0 } } })
    const channel = { _id: 'a', name: 'A', streams: { urls: { standard_url: '/a.m3u8' } } }
    files.set('channels/bundles/li1_bundle_v3.json', [{ categories: [{ category_id: 'c', channels: [channel] }] }])
    files.set(`channels/epg/li1_${epgDateText(new Date(midnight))}_minified_bundle.json`, guideFile)
    const evening = { i: 'late film', p: '18', s: midnight / 1000 - 3600, e: midnight / 1000 }
    epgStore.setState({ epgTv: [{ i: 'a', epg: [evening] }], epgLoadedDate: guideDayKey() })
    const item = { ...channel, _contentType: 'Channels' } as never
    contentStore.getState().setNavigationState('Channels', { item, itemList: [item], itemIndex: 0 } as never)
    const session = createSession('Channels')
    await startPlayer(session)
    expect(session.store.getState().gate).toBe('lock')
    await vi.advanceTimersByTimeAsync(15 * MINUTE)
    const { stream, ...state } = session.store.getState()
    expect([state.gate, stream === undefined]).toEqual([gate, gate === 'lock'])
    stopPlayer(session)
  },
)
