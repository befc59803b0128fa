// What the search makes of each content type.
import { CONTENT_TYPE_CONFIG } from '../../../app/items/contentTypes'
import type { SearchData } from '../../../app/stores/searchStore'
import type { ContentTypeName } from '../../../schemas/contentItem'

type Slot = keyof SearchData

/** Under which key the service answers with hits, where they go, and as what a title is suggested. */
type Known = { key: string; slot: Slot; suggestion?: string }
/** The service doesn't know what is live: it is searched on the device. */
type Live = { key?: undefined; slot: Slot; suggestion: string }

/** Suggestions come in this order. Only televisions suggest, and those show neither reels nor games. */
const KINDS: Record<ContentTypeName, Known | Live | undefined> = {
  Movies: { key: 'movie', slot: 'movies', suggestion: 'Movie' },
  Series: { key: 'series', slot: 'series', suggestion: 'Series' },
  Albums: { key: 'album', slot: 'music', suggestion: 'Album' },
  Courses: { key: 'course', slot: 'courses', suggestion: 'Course' },
  Podcasts: { key: 'podcast', slot: 'podcasts', suggestion: 'Podcast' },
  Shorts: { key: 'short', slot: 'shorts', suggestion: 'Short' },
  RSSFeeds: { key: 'rssfeed', slot: 'feeds', suggestion: 'Feed' },
  Audiobooks: { key: 'audiobook', slot: 'audiobooks', suggestion: 'Audiobook' },
  Games: { key: 'game', slot: 'games' },
  Verticals: { key: 'vertical', slot: 'verticals' },
  Channels: { slot: 'channels', suggestion: 'Channel' },
  Radios: { slot: 'radio', suggestion: 'Radio' },
  Cams: { slot: 'cams', suggestion: 'Cam' },
  Playlists: undefined,
  Recordings: undefined,
}

const kinds = Object.entries(KINDS).flatMap(([type, kind]) => (kind ? { ...kind, type: type as ContentTypeName } : []))

export const SEARCH_KINDS = kinds.filter(kind => kind.key !== undefined)
export const LIVE_KINDS = kinds.filter(kind => kind.key === undefined)

/** Rails name a type, or the page of its titles. */
export const LIST_TYPE_TO_SEARCH_SLOT: ReadonlyMap<string, Slot> = new Map(
  SEARCH_KINDS.flatMap(({ slot, type }) => [
    [type, slot],
    [CONTENT_TYPE_CONFIG[type].listRoute, slot],
  ]),
)
