// Describes what the audio service plays.
import type { ContentTypeConfig } from '../../base/app/items/contentTypes'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import type { ParsedFeed } from '../feeds/feed'

/** "Playlists" are the operator's. A "Playlist" is the viewer's own, and mixes the other types. */
export type AudioPlayerType = NonNullable<ContentTypeConfig['audioType']> | 'Playlist'
export type PlaylistEntryType = 'Albums' | 'Podcasts' | 'Audiobook'

/**
 * A song, an episode, a chapter or an entry of a playlist. Episodes of a feed have `uid`, `entryId`, `title` and `url`.
 */
export type AudioUnit = Partial<
  Record<'_id' | 'uid' | 'entryId' | 'item_id' | 'name' | 'title' | 'url' | 'parent_name' | 'duration', string>
> & {
  number?: number | string | null
  images?: Record<string, string | undefined> | null
  translations?: readonly { l?: string; t?: string }[]
  streams?: Partial<Record<'url' | 'video_url' | 'video_url_apple', string>> & { allow_downloads?: unknown }
}

/** An entry in the queue of a viewer's playlist. */
export type PlaylistUnit = { id: string; type: string; item: AudioUnit; parent: ContentItem; entryKey?: string }

/** The playing collection and its playing unit. Each start and each skip replaces the whole record. */
export type AudioContentState = {
  /**
   * The album, podcast, station, feed, book or playlist. For an entry of a viewer's playlist, the collection that it
   * was taken from.
   */
  item?: ContentItem | null
  /** The list that `item` is in: a skip may lead to its neighbours. */
  itemList?: ContentItem[]
  itemIndex?: number
  categoryIndex?: number
  /** The unit that plays; a station has none. */
  subItem?: AudioUnit | null
  /** The index in `subItems`, which may be shuffled. In a viewer's playlist, the index in the units of `item`. */
  subItemIndex?: number
  subItems?: readonly AudioUnit[]
  /** The parsed feed of `item`. */
  parsedFeed?: ParsedFeed
  /** The current programme of a station. `programIndex` is -1 while nothing is on air. */
  program?: EpgProgram | null
  programIndex?: number
  programList?: EpgProgram[]
  entryType?: PlaylistEntryType
  queue?: PlaybackQueue
}

export type StartRequest = {
  type: AudioPlayerType
  /** If absent, the current unit starts again. */
  contentState?: AudioContentState
  launchedShuffled?: boolean
}

/** A dialog that has to be completed before playback starts. */
export type AudioGate =
  | { kind: 'code'; item: ContentItem; goOn(): void }
  | { kind: 'upsell' }
  | { kind: 'purchase'; item: ContentItem; type: string; onBought(): void }
