import { beforeEach, expect, test, vi } from 'vitest'
import type { WatchingEntry } from '../../schemas/watchings'
import { getEpisodeHeading, isWithinNextUpWindow } from './episodes'
import type { Reel, ReelEpisode, ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'
import { findResumePoint } from './useEpisodeResume'
import { saveReelProgress } from './useWatchingSync'

const saved = vi.hoisted(() => vi.fn())
vi.mock('../../profiles/service/lists/watchings', () => ({ manageWatching: saved, watchingStatus: () => undefined }))

const episodes = [1, 2, 3].map(number => ({ _id: `e${number}`, number, name: `Part ${number}` }) as ReelEpisode)

const cell = (all: readonly ReelEpisode[], playable = all) => ({
  container: { _id: 'r', contentItems: all } as Reel,
  episodes: playable,
})

const watched = (...children: [number: number, position: number, duration?: number][]) =>
  ({
    _id: 'r',
    kind: 'children',
    children: children.map(([childIndex, position, duration = 100]) => ({
      _id: `e${childIndex}`,
      childIndex,
      position,
      duration,
    })),
  }) as WatchingEntry

const placeOf = (...inputs: Parameters<typeof findResumePoint>) => {
  const { episode, position } = findResumePoint(...inputs)
  return [episode?._id, position]
}

test.each<[string, WatchingEntry | undefined, string | undefined, [episode: string, position: number]]>([
  ['never watched', undefined, undefined, ['e1', 0]],
  ['left in the middle of the second', watched([1, 100], [2, 40]), undefined, ['e2', 40]],
  ['second seen to its end', watched([2, 95]), undefined, ['e3', 0]],
  ['second seen, third begun earlier', watched([3, 20], [2, 100]), undefined, ['e3', 20]],
  ['all seen, the first without its credits', watched([1, 96], [2, 100], [3, 100]), undefined, ['e1', 96]],
  ['left less than a second before the end', watched([1, 99.5]), 'e1', ['e1', 0]],
  ['chosen by the viewer', watched([1, 30], [2, 40]), 'e1', ['e1', 30]],
  ['an episode that is gone', watched([9, 40]), undefined, ['e1', 0]],
  ['without a duration', watched([2, 40, 0]), undefined, ['e2', 0]],
])('%s', (_, entry, chosen, place) => {
  expect(placeOf(cell(episodes), entry, chosen)).toEqual(place)
})

test('without a connection a downloaded episode goes on where it was left', () => {
  const downloaded = cell(episodes, episodes.slice(2))
  expect(placeOf(downloaded, watched([3, 40]))).toEqual(['e3', 40])
})

test('episodes without a number are kept and found again by their place', () => {
  const unnumbered = cell(['e1', 'e2', 'e3'].map(_id => ({ _id }) as ReelEpisode))
  verticalReelsStore.getState().setEpisodeProgress('r', 'e2', 40, 100)
  saveReelProgress({ ...unnumbered, key: 'r#0', hasFailed: false }, 'e2')
  expect(saved.mock.lastCall?.[0].verticalsEpisode).toEqual({ _id: 'e2', childIndex: 2 })
  expect(placeOf(unnumbered, watched([2, 40]))).toEqual(['e2', 40])
})

test.each([
  [0, 94.9, false],
  [0, 95, true],
  [0, 100, false],
  [2, 97, false],
])('from episode %i at second %d the next one is announced: %s', (index, position, expected) => {
  const reel = { contentItems: episodes } as Reel
  expect(isWithinNextUpWindow(reel, episodes, index, position, 100)).toBe(expected)
})

test.each([
  [{ number: 4, name: 'The Ferry' }, 'E4 - The Ferry'],
  [{ number: 4 }, 'E4'],
  [{ name: 'The Ferry' }, 'E2 - The Ferry'],
])('the second episode %o is called "%s"', (texts, heading) => {
  const episode = texts as ReelEpisode
  expect(getEpisodeHeading({ contentItems: [episodes[0], episode] } as Reel, episode)).toBe(heading)
})

beforeEach(() => {
  saved.mockClear()
  verticalReelsStore.getState().reset()
})

test('progress is kept under the number of the episode that it belongs to', () => {
  const item = { container: { _id: 'r' }, episodes: episodes.slice(1) } as unknown as ReelsFeedItem
  const { setEpisodeProgress } = verticalReelsStore.getState()
  saveReelProgress(item, 'e2')
  setEpisodeProgress('r', 'e2', 12, 0)
  saveReelProgress(item, 'e2')
  setEpisodeProgress('r', 'e2', 12, 60)
  // What was seen last is of the episode before.
  saveReelProgress(item, 'e3')
  expect(saved).not.toHaveBeenCalled()
  saveReelProgress(item, 'e2')
  expect(saved).toHaveBeenCalledExactlyOnceWith({
    data: { _id: 'r', _contentType: 'Verticals' },
    isWatching: false,
    duration: 60,
    position: 12,
    verticalsEpisode: { _id: 'e2', childIndex: 2 },
  })
  // It has stood still since, and another device may have gone on.
  setEpisodeProgress('r', 'e2', 12.1, 60)
  saveReelProgress(item, 'e2')
  expect(saved).toHaveBeenCalledOnce()
})

test('a reel that is taken off the watchlist stays off it while it plays on', () => {
  const item = { container: { _id: 'r' }, episodes } as unknown as ReelsFeedItem
  const { setEpisodeProgress, setTakenOffList } = verticalReelsStore.getState()
  setTakenOffList('r', true)
  setEpisodeProgress('r', 'e1', 12, 60)
  saveReelProgress(item, 'e1')
  expect(saved).not.toHaveBeenCalled()
  setTakenOffList('r', false)
  saveReelProgress(item, 'e1')
  expect(saved).toHaveBeenCalledOnce()
})
