// The keys under which a profile keeps its lists. The three sets differ, and other clients rely on each.
const SHARED = 'movies series channels radios cams podcasts shorts verticals courses games audiobooks'.split(' ')

export const FAVORITE_KEYS = [...SHARED, 'music', 'feeds', 'apps', 'playlists']
export const WATCHING_KEYS = [...SHARED, 'albums', 'rssfeeds', 'recordings', 'playlists']
export const LEGACY_WATCHLIST_KEYS = [...SHARED, 'music', 'feeds', 'recordings']

export const emptyLists = (keys: string[]): Record<string, never[]> => Object.fromEntries(keys.map(key => [key, []]))
