import type { SearchData } from '../../../app/stores/searchStore'
import type { ContentTypeName } from '../../../schemas/contentItem'

type Slot = keyof SearchData

type Kind = { key: string; slot: Slot; type: ContentTypeName; alias?: string }

/** Under which key the service answers with hits, and where they go. The alias is another list type of rails. */
export const SEARCH_KINDS: readonly Kind[] = [
  { key: 'movie', slot: 'movies', type: 'Movies' },
  { key: 'series', slot: 'series', type: 'Series' },
  { key: 'short', slot: 'shorts', type: 'Shorts' },
  { key: 'album', slot: 'music', type: 'Albums', alias: 'Music' },
  { key: 'audiobook', slot: 'audiobooks', type: 'Audiobooks' },
  { key: 'podcast', slot: 'podcasts', type: 'Podcasts' },
  { key: 'course', slot: 'courses', type: 'Courses' },
  { key: 'game', slot: 'games', type: 'Games' },
  { key: 'rssfeed', slot: 'feeds', type: 'RSSFeeds', alias: 'Feeds' },
  { key: 'vertical', slot: 'verticals', type: 'Verticals' },
]

export const LIST_TYPE_TO_SEARCH_SLOT: ReadonlyMap<string, Slot> = new Map(
  SEARCH_KINDS.flatMap(({ slot, type, alias = type }) => [
    [type, slot],
    [alias, slot],
  ]),
)
