// The properties that differ between the types of audio.
import { CONTENT_TYPE_CONFIG } from '../../base/app/items/contentTypes'
import type { ContentTypeName } from '../../base/schemas/contentItem'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistEntryType, PlaylistUnit } from './types'

type AudioTypeConfig = {
  /** The name by which `getContentAdapter` finds the adapter for this type of audio. */
  contentType: string
  /** Only spoken audio starts at its saved position. */
  isSpoken: boolean
  /** The content type under which the profile stores the progress. */
  progressType?: ContentTypeName
}

const AUDIO_TYPE_CONFIG: Record<Exclude<AudioPlayerType, 'Playlist'>, AudioTypeConfig> = {
  Albums: { contentType: 'Albums', isSpoken: false, progressType: 'Albums' },
  Podcasts: { contentType: 'Podcasts', isSpoken: true, progressType: 'Podcasts' },
  Radio: { contentType: 'Radios', isSpoken: false, progressType: 'Radios' },
  Feed: { contentType: 'Feeds', isSpoken: true, progressType: 'RSSFeeds' },
  Audiobook: { contentType: 'Audiobooks', isSpoken: true, progressType: 'Audiobooks' },
  Playlists: { contentType: 'Playlists', isSpoken: false },
}

export const UNITS_LABEL_KEYS: Record<AudioPlayerType, string> = {
  Albums: 'tracks',
  Podcasts: 'episodes',
  Radio: 'episodes',
  Feed: 'episodes',
  Audiobook: 'chapters',
  Playlists: 'items',
  Playlist: 'items',
}

/** In a viewer's playlist, the entries have types of their own. */
export const unitTypeOf = (type: AudioPlayerType, state?: AudioContentState) =>
  type === 'Playlist' ? (state?.entryType ?? 'Albums') : type

export const getAudioTypeConfig = (type: AudioPlayerType, state?: AudioContentState): AudioTypeConfig =>
  AUDIO_TYPE_CONFIG[unitTypeOf(type, state)]

/** The id under which a unit's progress is stored, which episodes of a feed may share. */
export const progressId = (unit: AudioUnit | null | undefined): string | undefined => unit?.uid ?? unit?._id
export const unitId = (unit: AudioUnit | null | undefined): string | undefined => unit?.entryId ?? progressId(unit)

const ENTRY_TYPES = ['Albums', 'Podcasts', 'Audiobooks'] as const

const configOf = (entry: PlaylistUnit | undefined) => {
  const type = ENTRY_TYPES.find(name => name === entry?.type)
  return type && CONTENT_TYPE_CONFIG[type]
}

export const playlistEntryPlayerType = (entry: PlaylistUnit | undefined): PlaylistEntryType | undefined =>
  configOf(entry)?.audioType

/** The index of the entry's unit in its own album, podcast or audiobook. */
export function playlistEntryChildIndex(entry: PlaylistUnit | undefined): number {
  const list = configOf(entry)?.unitsKey
  const units: readonly { _id: string }[] = (list && entry?.parent?.[list]) || []
  const id = entry?.item?._id ?? entry?.id
  return Math.max(
    0,
    units.findIndex(({ _id }) => _id === id),
  )
}
