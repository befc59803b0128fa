/*
 * Checks the keys derived for content types, the lookup by type or menu name, and that names stay
 * distinct across types. The lookup and the navigation map are built from the same entries, so
 * both are tested with the same names.
 */
import { expect, test } from 'vitest'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES, contentTypeToNavKey, getTypeConfig } from './contentTypes'

test.each([
  ['Movies', 'movies', 'moviesListFlat', 'movieNav', 'movies', 'movies', 'movies'],
  ['Radio', 'radios', 'radioListFlat', 'radioNav', 'radios', 'radios', 'radios'],
  ['Music', 'albums', 'albumsListFlat', 'albumNav', 'albums', 'music', 'albums'],
  ['Feeds', 'feeds', 'feedsListFlat', 'feedNav', 'rssfeeds', 'feeds', 'rssfeeds'],
  ['Verticals', 'verticals', 'verticalsListFlat', 'verticalsNav', 'verticals', 'verticals', 'verticals'],
  ['Recordings', 'channels', 'channelsListFlat', 'recordingNav', 'channels', 'channels', 'channels'],
])(
  'the type %s has the keys %s, %s, %s, %s, %s and %s',
  (type, bundleKey, flatListKey, navKey, contentKey, profileKey, watchingsKey) => {
    // "Music" reaches Albums through its list route, and shows a replaced default: `profileKey` is
    // "music" while the other keys keep "albums".
    const expected = { bundleKey, flatListKey, navKey, contentKey, profileKey, watchingsKey }
    expect(getTypeConfig(type)).toMatchObject(expected)
    expect(contentTypeToNavKey.get(type)).toBe(navKey)
  },
)

// "movies" is an alias, and aliases aren't keys of this lookup. "constructor" would be found on a
// plain object, but not in a map.
test.each(['movies', '', 'constructor'])('"%s" is no content type', type => {
  expect(() => getTypeConfig(type)).toThrow(`No content type config for: "${type}"`)
  expect(contentTypeToNavKey.get(type)).toBeUndefined()
})

test('no two types share a name or a route', () => {
  // The set removes repeats within one type, such as a details route that equals the player route,
  // so a remaining duplicate means two types claim the same name.
  const names = CONTENT_TYPES.flatMap(type => {
    const { aliases, listRoute, detailsRoute, playerRoute } = CONTENT_TYPE_CONFIG[type]
    return [...new Set<string>([type, ...aliases, listRoute, detailsRoute, playerRoute])]
  })
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([])
})
