/*
 * Checks that a search replaces results as a whole and that a reset spares the query.
 */
import { expect, test } from 'vitest'
import { searchStore } from './searchStore'

test('new results replace all previous ones, and a reset of the results keeps the query', () => {
  const { setSearchResults, setSearchLoading, resetSearchData } = searchStore.getState()
  const film = { _id: 'm1', _contentType: 'Movies' } as const
  searchStore.setState({ query: 'abc' })
  setSearchResults({ series: [{ _id: 's1', _contentType: 'Series' }] }, { actors: [{ name: 'A' }] }, [{ name: 'Song' }])
  // The missing types, here series, fall back to empty lists, and the omitted songs to an empty
  // array.
  setSearchResults({ movies: [film] }, {})
  const { searchData, people, songs } = searchStore.getState()
  expect(searchData.movies).toEqual([film])
  expect(Object.values(searchData).flat()).toEqual([film])
  // Keys without results are present too, so a new result key changes this number.
  expect(Object.keys(searchData)).toHaveLength(13)
  expect([people, songs]).toEqual([{}, []])

  setSearchLoading(true)
  resetSearchData()
  expect(searchStore.getState()).toMatchObject({ query: 'abc', searchLoading: false, searchData: { movies: [] } })
})
