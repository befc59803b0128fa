import { beforeEach, expect, test, vi } from 'vitest'
import type { WatchingEntry } from '../../base/schemas/watchings'
import { getEpisodeHeading, isWithinNextUpWindow } from './episodes'
import type { Reel, ReelEpisode, ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'
import { findResumePoint } from './useEpisodeResume'
import { saveReelProgress } from './useWatchingSync'

const saved = vi.hoisted(() => vi.fn())
vi.mock('../profiles/lists/watchings', () => ({ manageWatching: saved, watchingStatus: () => undefined }))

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

const resumePoint = (...inputs: Parameters<typeof findResumePoint>) => {
  const { episode, position } = findResumePoint(...inputs)
  return [episode?._id, position]
}

test.each<[string, WatchingEntry | undefined, string | undefined, [episode: string, position: number]]>([
  ['that was never watched', undefined, undefined, ['e1', 0]],
  ['that was left in the middle of the second episode', watched([1, 100], [2, 40]), undefined, ['e2', 40]],
  ['whose second episode was watched to the end', watched([2, 95]), undefined, ['e3', 0]],
  ['whose second episode was watched after the third was begun', watched([3, 20], [2, 100]), undefined, ['e3', 20]],
  [
    'that was watched completely, except for the credits of the first episode',
    watched([1, 96], [2, 100], [3, 100]),
    undefined,
    ['e1', 96],
  ],
  ['that was left less than a second before the end', watched([1, 99.5]), 'e1', ['e1', 0]],
  ['with an episode that the viewer has chosen', watched([1, 30], [2, 40]), 'e1', ['e1', 30]],
  ['whose last watched episode no longer exists', watched([9, 40]), undefined, ['e1', 0]],
  ['whose stored progress has no duration', watched([2, 40, 0]), undefined, ['e2', 0]],
])('finds the resume point of a series %s', (_, entry, chosen, expected) => {
  expect(resumePoint(cell(episodes), entry, chosen)).toEqual(expected)
})

test('offline, a downloaded episode continues at its saved position', () => {
  const downloaded = cell(episodes, episodes.slice(2))
  expect(resumePoint(downloaded, watched([3, 40]))).toEqual(['e3', 40])
})

test('the progress of an episode without a number is saved under its position in the reel, and found again', () => {
  const unnumbered = cell(['e1', 'e2', 'e3'].map(_id => ({ _id }) as ReelEpisode))
  verticalReelsStore.getState().setEpisodeProgress('r', 'e2', 40, 100)
  saveReelProgress({ ...unnumbered, key: 'r#0', hasFailed: false }, 'e2')
  expect(saved.mock.lastCall?.[0].verticalsEpisode).toEqual({ _id: 'e2', childIndex: 2 })
  expect(resumePoint(unnumbered, watched([2, 40]))).toEqual(['e2', 40])
})

test.each([
  [0, 94.9, false],
  [0, 95, true],
  [0, 100, false],
  [2, 97, false],
])('in episode %i at second %d, the next episode is announced: %s', (index, position, expected) => {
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

test("progress is saved only for the episode that it belongs to, under that episode's number", () => {
  const item = { container: { _id: 'r' }, episodes: episodes.slice(1) } as unknown as ReelsFeedItem
  const { setEpisodeProgress } = verticalReelsStore.getState()
  saveReelProgress(item, 'e2')
  setEpisodeProgress('r', 'e2', 12, 0)
  saveReelProgress(item, 'e2')
  setEpisodeProgress('r', 'e2', 12, 60)
  // The stored position is still that of the previous episode.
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
  // An almost unchanged position isn't saved again.
  setEpisodeProgress('r', 'e2', 12.1, 60)
  saveReelProgress(item, 'e2')
  expect(saved).toHaveBeenCalledOnce()
})

test("a reel that was removed from the watchlist isn't added again while it plays", () => {
  const item = { container: { _id: 'r' }, episodes } as unknown as ReelsFeedItem
  const { setEpisodeProgress, setRemovedFromWatchlist } = verticalReelsStore.getState()
  setRemovedFromWatchlist('r', true)
  setEpisodeProgress('r', 'e1', 12, 60)
  saveReelProgress(item, 'e1')
  expect(saved).not.toHaveBeenCalled()
  setRemovedFromWatchlist('r', false)
  saveReelProgress(item, 'e1')
  expect(saved).toHaveBeenCalledOnce()
})
