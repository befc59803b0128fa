// Builds the playback queue of a collection, and applies shuffle and repeat to it.
import { deviceStore } from '../../base/app/stores/deviceStore'
import { shuffleArray } from '../content/adapters/audio/subItems'
import type { PlaybackQueue, PlaybackQueueEntry } from '../content/playback/PlaybackQueue'
import {
  buildAlbumQueue,
  buildAudiobookQueue,
  buildContentPlaylistQueue,
  buildFeedQueue,
  buildPodcastQueue,
  buildSingleEntryQueue,
} from '../content/playback/queueBuilders'
import { type AudioState, audioStore } from './audioStore'
import { playlistEntryChildIndex, playlistEntryPlayerType, unitId } from './typeConfig'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistUnit } from './types'

export function buildQueueForType(type: AudioPlayerType, state: AudioContentState): PlaybackQueue | undefined {
  const { item, subItems, subItem, subItemIndex = 0 } = state
  const build = (builder: typeof buildAlbumQueue | typeof buildFeedQueue, units: readonly object[] = []) =>
    (builder as typeof buildFeedQueue)(item?._id ?? '', units, unitId(subItem ?? units[subItemIndex]) ?? '')
  switch (type) {
    case 'Albums':
      return build(buildAlbumQueue, subItems ?? item?.songs)
    case 'Podcasts':
      return build(buildPodcastQueue, subItems ?? item?.episodes)
    case 'Audiobook':
      return build(buildAudiobookQueue, item?.chapters)
    case 'Feed':
      return build(buildFeedQueue, subItems)
    case 'Playlists':
      return build(buildContentPlaylistQueue, subItems ?? item?.items)
    case 'Radio':
      return item ? buildSingleEntryQueue(item) : undefined
    case 'Playlist':
      return state.queue
    default:
      return type satisfies never
  }
}

/** The state with this queue entry as its unit. The queue itself doesn't change. */
export function stateForEntry(
  type: AudioPlayerType,
  state: AudioContentState,
  entry: PlaybackQueueEntry,
): AudioContentState {
  if (type !== 'Playlist') return { ...state, subItem: entry.item as AudioUnit, subItemIndex: entry.originalIndex }
  const unit = entry.item as PlaylistUnit
  const [subItemIndex, entryType] = [playlistEntryChildIndex(unit), playlistEntryPlayerType(unit)]
  return { ...state, item: unit.parent, subItem: unit.item, subItemIndex, entryType }
}

/** If a collection's state names no unit, it gets the queue's current one. */
export function withQueue(type: AudioPlayerType, source: AudioContentState): AudioContentState {
  const { launchedShuffled: _launchedShuffled, ...state } = source as AudioContentState & { launchedShuffled?: boolean }
  const queue = buildQueueForType(type, state)
  const entry = queue?.current()
  // A "Playlist" takes its unit from the queue, even if the state already names one.
  const hasUnit = type === 'Radio' || (type !== 'Playlist' && state.subItem)
  return entry && !hasUnit ? stateForEntry(type, { ...state, queue }, entry) : { ...state, queue }
}

/** Without a connection, a unit that isn't on the device may be replaced by another one that is. */
export function withPlayableUnit(type: AudioPlayerType, state: AudioContentState): AudioContentState {
  const { queue, subItem } = state
  const id = queue?.current()?.id
  if (deviceStore.getState().isConnectedToNetwork) return state
  if (!queue || !id || id !== unitId(subItem) || queue.peekById(id)) return state
  // Previous units count as well, as the newest episode of a podcast is the last one of its queue.
  const entry = queue.peekNextPlayable() ?? queue.peekPreviousPlayable()
  if (!entry) return state
  queue.jumpTo(entry.id)
  return stateForEntry(type, state, entry)
}

/** When shuffled, the current entry comes first. */
export function orderQueue(type: AudioPlayerType, { item, queue }: AudioContentState, isShuffled: boolean): void {
  if (!queue) return
  const songs: readonly { _id: string }[] = (type === 'Albums' && item?.songs) || []
  const indexes = new Map(songs.map(({ _id }, index) => [_id, index]))
  const indexOf = ({ id, originalIndex }: PlaybackQueueEntry) => indexes.get(id) ?? originalIndex
  const ids = queue
    .entries()
    .sort((a, b) => indexOf(a) - indexOf(b))
    .map(({ id }) => id)
  const current = queue.current()?.id ?? ''
  queue.setOrder(isShuffled ? [current, ...shuffleArray(ids.filter(id => id !== current))] : ids)
}

/** Toggles shuffle for albums and playlists. */
export function setShuffleSetting(): void {
  const { type, contentState, isShuffled } = audioStore.getState()
  if (!contentState || !(type === 'Albums' || type === 'Playlist' || type === 'Playlists')) return
  orderQueue(type, contentState, !isShuffled)
  audioStore.setState({ isShuffled: !isShuffled, contentState: { ...contentState } })
}

export function setRepeat(onRepeat: AudioState['onRepeat']): void {
  const { type, contentState } = audioStore.getState()
  // Albums wrap in `adjacentQueueEntry`.
  if (type === 'Playlist') contentState?.queue?.setWrap(onRepeat === 'on')
  audioStore.setState({ onRepeat })
}

/** Selects the next repeat mode. */
export const repeat = (): void =>
  setRepeat(({ off: 'on', on: 'one', one: 'off' } as const)[audioStore.getState().onRepeat])
