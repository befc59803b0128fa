import { expect, test } from 'vitest'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { injectSeedTitle, scoreWatchlistSeed } from './watchSeed'

registerAdapters()

test.each([
  [[50, 97, 98], 1],
  [[40, 60, 60], 1],
  [[0, 10, 0], 1],
  [[130, 96], 0],
  [[0], undefined],
  [[], undefined],
])('of titles watched to %o per cent, related content is based on the one at %o', (percentages, expected) => {
  const movies = percentages.map((position, index) => ({
    _id: `m${index}`,
    kind: 'scalar',
    progress: { position, duration: 100 },
  }))
  const watchings = { movies: [{ _id: 'listed', kind: 'none' }, ...movies] }
  profileStore.setState({ currentProfile: { id: 'a1', watchings } as never })
  expect(scoreWatchlistSeed('Movies')?.id).toBe(expected === undefined ? undefined : `m${expected}`)
  expect(scoreWatchlistSeed('Nonsense')).toBeUndefined()
})

test('a title that the profile may no longer see is no basis for related content', () => {
  const ended = { schedules: [{ iso3: 'NLD', start: '', end: '1' }] }
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  contentStore.setState({ moviesListFlat: new Map([['m1', { _id: 'm1', releaseschedules: ended } as never]]) })
  const watched = (_id: string, position: number) => ({ _id, kind: 'scalar', progress: { position, duration: 100 } })
  const watchings = { movies: [watched('m1', 100), watched('m2', 50)] }
  profileStore.setState({ currentProfile: { id: 'a1', watchings } as never })
  expect(scoreWatchlistSeed('Movies')?.id).toBe('m2')
})

test('the name of the watched title is inserted unchanged, even with special characters', () => {
  expect(injectSeedTitle('{title}? More like {title}', 'Cash $& Carry')).toBe('Cash $& Carry? More like Cash $& Carry')
})
