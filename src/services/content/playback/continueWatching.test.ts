import { expect, test } from 'vitest'
import { continueWatchingCourse, continueWatchingEpisode } from './continueWatching'

const named = (ids: string) => [...ids].map(_id => ({ _id }))
const watched = (percents: Record<string, number>) =>
  Object.entries(percents).map(([_id, position]) => ({ _id, position, duration: 100 }))

const series = { _id: 's', seasons: [{ episodes: named('ab') }, {}, { episodes: named('cd') }] }

// The watched percentages, the latest last; then the expected indexes of season and episode, and the position.
test.each<[Record<string, number>, number, number, number | undefined]>([
  [{}, 0, 0, undefined],
  [{ gone: 50 }, 0, 0, undefined],
  [{ a: 100, b: 50 }, 0, 1, 50],
  [{ b: 95 }, 2, 0, 0],
  [{ c: 100, b: 97 }, 2, 1, 0],
  [{ a: 0 }, 0, 1, 0],
  [{ d: 0 }, 2, 1, 0],
  [{ d: 99 }, 0, 0, undefined],
])('after %o a series continues with season index %i and episode index %i', (percents, ...expected) => {
  const { seasonIndex, episodeIndex, episode } = continueWatchingEpisode(series, watched(percents))
  expect([seasonIndex, episodeIndex, episode?.position]).toEqual(expected)
})

test('a series whose first season has no episodes yet starts with the next season', () => {
  const announced = { _id: 's', seasons: [{}, { episodes: [] }, { episodes: named('ab') }] }
  expect(continueWatchingEpisode(announced, [])).toEqual({ seasonIndex: 2, episodeIndex: 0 })
  expect(continueWatchingEpisode({ _id: 's', seasons: [{}] }, [])).toEqual({ seasonIndex: 0, episodeIndex: 0 })
})

test.each<[Record<string, number>, number, number | undefined]>([
  [{ b: 0 }, 0, undefined],
  [{ a: 100, b: 0 }, 1, 0],
  [{ b: 40 }, 1, 40],
  [{ b: 100, a: 96 }, 2, 0],
  [{ c: 100 }, 0, undefined],
])('after %o a course continues with lesson index %i', (percents, ...expected) => {
  const { lessonIndex, lesson } = continueWatchingCourse({ _id: 'k', lessons: named('abc') }, watched(percents))
  expect([lessonIndex, lesson?.position]).toEqual(expected)
})
