import type { ContentTypeConfig } from '../../base/app/items/contentTypes'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import type { ParsedFeed } from '../feeds/feed'

/** "Playlists" stands for a playlist of the operator, and "Playlist" for one of the viewer. */
export type AudioPlayerType = NonNullable<ContentTypeConfig['audioType']> | 'Playlist'
export type PlaylistEntryType = 'Albums' | 'Podcasts' | 'Audiobook'

/** A song, an episode, a chapter or an entry of a playlist. */
export type AudioUnit = Partial<
  Record<'_id' | 'uid' | 'entryId' | 'item_id' | 'name' | 'title' | 'url' | 'parent_name' | 'duration', string>
> & {
  number?: number | string | null
  images?: Record<string, string | undefined> | null
  translations?: readonly { l?: string; t?: string }[]
  streams?: Partial<Record<'url' | 'video_url' | 'video_url_apple', string>> & { allow_downloads?: unknown }
}

/** An entry in the queue of a "Playlist". */
export type PlaylistUnit = { id: string; type: string; item: AudioUnit; parent: ContentItem; entryKey?: string }

export type AudioContentState = {
  /** The station, or the collection that the unit belongs to. */
  item?: ContentItem | null
  /** A skip may lead to the neighbours of `item` in this list. */
  itemList?: ContentItem[]
  itemIndex?: number
  categoryIndex?: number
  /** A unit of `item`; a station has none. */
  subItem?: AudioUnit | null
  subItemIndex?: number
  subItems?: readonly AudioUnit[]
  /** The parsed feed of `item`. */
  parsedFeed?: ParsedFeed
  /** The current programme of a station. */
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

/** A dialog that stands in the way of playback. */
export type AudioGate =
  | { kind: 'code'; item: ContentItem; goOn(): void }
  | { kind: 'upsell' }
  | { kind: 'purchase'; item: ContentItem; type: string; onBought(): void }
