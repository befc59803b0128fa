// Remembers the playlist that the player's page plays, and the playlist of each queue.
import type { ContentNavigation } from '../../base/app/stores/contentNavigation'
import { contentStore } from '../../base/app/stores/contentStore'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import type { PlaylistUnit } from './hydration'
import type { ResolvedPlaylist } from './playlists'

/** The id for the albums of an artist, which play like a playlist. */
export const ARTIST_PLAYLIST_ID = 'ephemeral:artist'

export type PlayingPlaylist = {
  playlistId: string
  playlist: ResolvedPlaylist | null
  queue: PlaybackQueue<PlaylistUnit>
  launchedShuffled: boolean
}

const playingByQueue = new WeakMap<object, PlayingPlaylist>()

export function setPlayingPlaylist(playing: PlayingPlaylist): void {
  playingByQueue.set(playing.queue, playing)
  contentStore.getState().setPlaylistNav(playing as unknown as Partial<ContentNavigation['playlistNav']>)
}

export const playlistIdOf = (queue: object | undefined): string | undefined =>
  queue && playingByQueue.get(queue)?.playlistId

/** Makes the queue's playlist the current one again. */
export function restoreAudioPlaylist(queue: object | undefined): void {
  const playing = queue && playingByQueue.get(queue)
  if (playing) setPlayingPlaylist({ ...playing, launchedShuffled: false })
}
