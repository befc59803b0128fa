// What differs between the kinds of sound.
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import type { ContentTypeName } from '../../schemas/contentItem'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistEntryType, PlaylistUnit } from './audioTypes'

type Kind = {
  /** As its adapter and its reports know it. */
  contentType: string
  /** Goes on where it stopped, and keeps the speed that the listener chose. */
  isSpoken: boolean
  /** The type under which the profile keeps its progress. */
  progressType?: ContentTypeName
}

const KINDS: Record<Exclude<AudioPlayerType, 'Playlist'>, Kind> = {
  Albums: { contentType: 'Albums', isSpoken: false, progressType: 'Albums' },
  Podcasts: { contentType: 'Podcasts', isSpoken: true, progressType: 'Podcasts' },
  Radio: { contentType: 'Radios', isSpoken: false, progressType: 'Radios' },
  Feed: { contentType: 'Feeds', isSpoken: true, progressType: 'RSSFeeds' },
  Audiobook: { contentType: 'Audiobooks', isSpoken: true, progressType: 'Audiobooks' },
  Playlists: { contentType: 'Playlists', isSpoken: false },
}

/** The text that names its list of units. That of a station is never shown. */
export const UNITS_LABEL_KEYS: Record<AudioPlayerType, string> = {
  Albums: 'tracks',
  Podcasts: 'episodes',
  Radio: 'episodes',
  Feed: 'episodes',
  Audiobook: 'chapters',
  Playlists: 'items',
  Playlist: 'items',
}

/** In a viewer's playlist each entry behaves as its own kind does. */
export const effectiveType = (type: AudioPlayerType, state?: AudioContentState) =>
  type === 'Playlist' ? (state?.entryType ?? 'Albums') : type

export const kindOf = (type: AudioPlayerType, state?: AudioContentState): Kind => KINDS[effectiveType(type, state)]

/** Episodes of a feed may share their progress, and are told apart by their entry. */
export const progressId = (unit: AudioUnit | null | undefined): string | undefined => unit?.uid ?? unit?._id
export const unitId = (unit: AudioUnit | null | undefined): string | undefined => unit?.entryId ?? progressId(unit)

const ENTRY_TYPES = ['Albums', 'Podcasts', 'Audiobooks'] as const

const configOf = (entry: PlaylistUnit | undefined) => {
  const type = ENTRY_TYPES.find(name => name === entry?.type)
  return type && CONTENT_TYPE_CONFIG[type]
}

export const playlistEntryPlayerType = (entry: PlaylistUnit | undefined): PlaylistEntryType | undefined =>
  configOf(entry)?.audioType

/** The place of the entry's unit in its own album, podcast or book. */
export function playlistEntryChildIndex(entry: PlaylistUnit | undefined): number {
  const list = configOf(entry)?.unitsKey
  const units: readonly { _id: string }[] = (list && entry?.parent?.[list]) || []
  const id = entry?.item?._id ?? entry?.id
  return Math.max(
    0,
    units.findIndex(({ _id }) => _id === id),
  )
}
