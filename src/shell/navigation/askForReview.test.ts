import { beforeEach, expect, test, vi } from 'vitest'
import { profileStore } from '../../base/app/stores/profileStore'
import { appStoreReview } from '../../base/host/appStoreReview'
import { askForReview } from './askForReview'

const stored = vi.hoisted(() => new Map<string, unknown>())
vi.mock('../../base/app/stores/jsonStorage', () => ({
  retrieveJson: async (key: string) => stored.get(key),
  storeJson: async (key: string, value: unknown) => void stored.set(key, value),
}))

const KEY = 'next_review_after'
const NOW = new Date(2026, 2, 27, 20, 15)
const inDays = (days: number) => ({ date: new Date(2026, 2, 27 + days, 20, 15).getTime() })

const request = vi.spyOn(appStoreReview, 'request')
const isAvailable = vi.spyOn(appStoreReview, 'isAvailable')

beforeEach(() => {
  vi.useFakeTimers({ now: NOW })
  stored.clear()
  request.mockReset().mockResolvedValue()
  isAvailable.mockReturnValue(true)
})

async function visitHome(watchings: object) {
  profileStore.setState({ currentProfile: { watchings } as object })
  const finished = askForReview()
  await vi.runAllTimersAsync()
  await finished
}

const two = { movies: [{ _id: 'm1' }], series: [{ _id: 's1' }] }

test('the first visit requests no review, and delays the first request by three days', async () => {
  await visitHome(two)
  expect(request).not.toHaveBeenCalled()
  expect(stored.get(KEY)).toEqual(inDays(3))
})

test.each([
  ['a review is requested as soon as it is due', 0, two, true, true],
  ['no review is requested before it is due', 1, two, true, false],
  [
    'no review is requested from a viewer who has watched a single title',
    -1,
    { movies: [{ _id: 'm1' }], series: [] },
    true,
    false,
  ],
  ['no review is requested without a store', -1, two, false, false],
])('%s', async (_case, dueInDays, watchings, hasStore, isRequested) => {
  isAvailable.mockReturnValue(hasStore)
  stored.set(KEY, inDays(dueInDays))
  await visitHome(watchings)
  expect(request).toHaveBeenCalledTimes(isRequested ? 1 : 0)
  expect(stored.get(KEY)).toEqual(inDays(isRequested ? 15 : dueInDays))
})

test('a failed request for a review is repeated on a later visit', async () => {
  request.mockRejectedValue(new Error('busy'))
  stored.set(KEY, inDays(-1))
  await visitHome(two)
  expect(stored.get(KEY)).toEqual(inDays(-1))
})
