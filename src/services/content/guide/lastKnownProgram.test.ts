import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { checkParentalLockShouldApply } from '../../profiles/parentalLock'
import { registerAdapters } from '../adapters/registerAdapters'
import { files, stubStorage } from '../storage.fixture'
import { refreshTodaysGuide } from './epgBundles'

registerAdapters()

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 20), toFake: ['Date'] })
  stubStorage(['Channels'])
  epgStore.getState().reset()
  const settings = { agerating: { ratings: [{ name: 'AL', type: 'All' }, ...ADULTS] } }
  appStore.setState(({ application }) => ({
    application: { ...application, settings },
    product: { bundles: { channels: ['b1', 'b2'] } },
  }))
  profileStore.setState({ currentProfile: { parental: { index: 0 } } })
})
afterEach(() => void vi.useRealTimers())

const ADULTS = [{ name: '18', type: 'Adults 18+' }]
const guideOf = (bundle: string) => `channels/epg/${bundle}_31-12-2026_minified_bundle.json`
const isLockedFor = (_id: string, rating?: string) =>
  checkParentalLockShouldApply({
    _id,
    _contentType: 'Channels',
    parental: { enabled: false, ratings: rating ? [{ iso3: 'NLD', rating }] : [] },
  })

test.each<[response: unknown, isLocked: boolean]>([
  [503, true],
  ['no response', true],
  ['[{"i":"two","epg":[{', true],
  // The operator has no guide for these channels.
  [404, false],
  [[], false],
])(
  'channels are locked for a child while the first guide loads, and with the result %j for their file: %s',
  async (response, isLocked) => {
    const epg = [{ i: 'x', s: new Date(2026, 11, 31).getTime() / 1000, e: new Date(2027, 0, 1).getTime() / 1000 }]
    files.set(guideOf('b1'), [{ i: 'one', n: 'One', d: 1, epg }])
    files.set(guideOf('b2'), response)
    const loading = refreshTodaysGuide()
    expect([isLockedFor('one'), isLockedFor('two', 'AL')]).toEqual([true, false])
    await loading
    expect([isLockedFor('one'), isLockedFor('two'), isLockedFor('two', 'AL')]).toEqual([false, isLocked, false])

    files.set(guideOf('b2'), [])
    await refreshTodaysGuide()
    expect(isLockedFor('two')).toBe(false)
  },
)
