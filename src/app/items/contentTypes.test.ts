import { expect, test } from 'vitest'
import { contentTypeToNavKey, getTypeConfig } from './contentTypes'

test.each([
  ['Movies', 'movies', 'moviesListFlat', 'movieNav', 'movies', 'movies', 'movies'],
  ['Radio', 'radios', 'radioListFlat', 'radioNav', 'radios', 'radios', 'radios'],
  ['Music', 'albums', 'albumsListFlat', 'albumNav', 'albums', 'music', 'albums'],
  ['Feeds', 'feeds', 'feedsListFlat', 'feedNav', 'rssfeeds', 'feeds', 'rssfeeds'],
  ['Verticals', 'verticals', 'verticalsListFlat', 'verticalsNav', 'verticals', 'verticals', 'verticals'],
  ['Recordings', 'channels', 'channelsListFlat', 'recordingNav', 'channels', 'channels', 'channels'],
])('the stored names of %s', (type, bundleKey, flatListKey, navKey, contentKey, profileKey, watchingsKey) => {
  const expected = { bundleKey, flatListKey, navKey, contentKey, profileKey, watchingsKey }
  expect(getTypeConfig(type)).toMatchObject(expected)
  expect(contentTypeToNavKey.get(type)).toBe(navKey)
})

test.each(['movies', '', 'constructor'])('"%s" is no content type', type => {
  expect(() => getTypeConfig(type)).toThrow(`No content type config for: "${type}"`)
  expect(contentTypeToNavKey.get(type)).toBeUndefined()
})
