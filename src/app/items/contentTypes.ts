// Where the data of each content type lives: in the content store, on the operator's storage and in a profile.

// Most keys follow from the type's plural and singular words. The others are stored names and stay as they are.
function row<const Plural extends string, const Singular extends string, const Irregular extends object = object>(
  plural: Plural,
  singular: Singular,
  irregular?: Irregular,
) {
  const regular = {
    bundleKey: plural,
    flatListKey: `${plural}ListFlat`,
    navKey: `${singular}Nav`,
    // The storage folder, the product's list of bundles, and the items of a category in a raw bundle.
    contentKey: plural,
    // The lists of a profile: its favourites and what it watches.
    profileKey: plural,
    watchingsKey: plural,
    // Forms the keys of the texts for empty lists.
    singular,
  } as const
  return Object.assign(regular, irregular) as Omit<typeof regular, keyof Irregular> & Irregular
}

export const CONTENT_TYPE_CONFIG = {
  Movies: row('movies', 'movie'),
  Series: row('series', 'series'),
  Channels: row('channels', 'channel'),
  Radios: row('radios', 'radio', { flatListKey: 'radioListFlat' }),
  Cams: row('cams', 'cam'),
  Podcasts: row('podcasts', 'podcast'),
  Albums: row('albums', 'album', { profileKey: 'music' }),
  Shorts: row('shorts', 'short'),
  Verticals: row('verticals', 'vertical', { navKey: 'verticalsNav' }),
  Courses: row('courses', 'course'),
  Games: row('games', 'game'),
  RSSFeeds: row('feeds', 'feed', { contentKey: 'rssfeeds', watchingsKey: 'rssfeeds' }),
  Audiobooks: row('audiobooks', 'audiobook'),
  Playlists: row('playlists', 'playlist', { navKey: 'playlistsNav' }),
  // Recordings share the data of the channels.
  Recordings: row('channels', 'recording'),
}

export type ContentTypeConfig = (typeof CONTENT_TYPE_CONFIG)[keyof typeof CONTENT_TYPE_CONFIG]
export type BundleKey = ContentTypeConfig['bundleKey']
export type FlatListKey = ContentTypeConfig['flatListKey']
export type ContentNavKey = ContentTypeConfig['navKey']

const configs = new Map<string, ContentTypeConfig>(Object.entries(CONTENT_TYPE_CONFIG))
configs.set('Radio', CONTENT_TYPE_CONFIG.Radios)
configs.set('Music', CONTENT_TYPE_CONFIG.Albums)
configs.set('Feeds', CONTENT_TYPE_CONFIG.RSSFeeds)

// Takes the aliases "Radio", "Music" and "Feeds" too.
export function getTypeConfig(type: string): ContentTypeConfig {
  const config = configs.get(type)
  if (!config) throw new Error(`No content type config for: "${type}"`)
  return config
}

// The content store's navigation state of each type and alias.
export const contentTypeToNavKey: ReadonlyMap<string, ContentNavKey> = new Map(
  [...configs].map(([type, config]) => [type, config.navKey]),
)
