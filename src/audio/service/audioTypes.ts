// What the audio service plays.
import type { ContentTypeConfig } from '../../app/items/contentTypes'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import type { ParsedFeed } from '../../feeds/service/feed'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

/** The kinds of sound. "Playlists" are the operator's, a "Playlist" is the viewer's own and mixes the others. */
export type AudioPlayerType = NonNullable<ContentTypeConfig['audioType']> | 'Playlist'
export type PlaylistEntryType = 'Albums' | 'Podcasts' | 'Audiobook'

/** A song, an episode, a chapter or an entry of a playlist. That of a feed has `uid`, `entryId`, `title` and `url`. */
export type AudioUnit = Partial<
  Record<'_id' | 'uid' | 'entryId' | 'item_id' | 'name' | 'title' | 'url' | 'parent_name' | 'duration', string>
> & {
  number?: number | string | null
  images?: Record<string, string | undefined> | null
  translations?: readonly { l?: string; t?: string }[]
  streams?: Partial<Record<'url' | 'video_url' | 'video_url_apple', string>> & { allow_downloads?: unknown }
}

/** What the queue of a viewer's playlist holds. */
export type PlaylistUnit = { id: string; type: string; item: AudioUnit; parent: ContentItem; entryKey?: string }

/** A new record for each start and each step. */
export type AudioContentState = {
  /** The album, podcast, station, feed, book or playlist; in a viewer's playlist, the one that the unit belongs to. */
  item?: ContentItem | null
  /** The collections around it. */
  itemList?: ContentItem[]
  itemIndex?: number
  categoryIndex?: number
  /** What is heard; a station has none. */
  subItem?: AudioUnit | null
  /** Counts in `subItems`, which may be shuffled; in a viewer's playlist, in the units of `item`. */
  subItemIndex?: number
  subItems?: readonly AudioUnit[]
  /** The feed that `item` names. */
  parsedFeed?: ParsedFeed
  /** Of a station; the index is -1 while nothing is on air. */
  program?: EpgProgram | null
  programIndex?: number
  programList?: EpgProgram[]
  entryType?: PlaylistEntryType
  queue?: PlaybackQueue
}

export type StartRequest = {
  type: AudioPlayerType
  /** Absent: what the service holds is started again. */
  contentState?: AudioContentState
  launchedShuffled?: boolean
}

/** A dialog that stands between a start and its sound. */
export type AudioGate =
  | { kind: 'code'; item: ContentItem; goOn(): void }
  | { kind: 'upsell' }
  | { kind: 'purchase'; item: ContentItem; type: string; onBought(): void }
