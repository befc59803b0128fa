// The playlist that the player's route plays, and of which playlist each queue was made. The audio service may still hold
// an audio playlist when a video playlist has taken its place in the route.
import type { ContentNavigation } from '../../app/stores/contentNavigation'
import { contentStore } from '../../app/stores/contentStore'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import type { PlaylistUnit } from './hydration'
import type { ResolvedPlaylist } from './playlists'

/** Of the albums of an artist, which play like a playlist and are none of the viewer's. */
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

/** Of which playlist the queue was made. */
export const playlistIdOf = (queue: object | undefined): string | undefined =>
  queue && playingByQueue.get(queue)?.playlistId

/** Before the player of that queue opens again. */
export function restoreAudioPlaylist(queue: object | undefined): void {
  const playing = queue && playingByQueue.get(queue)
  if (playing) setPlayingPlaylist({ ...playing, launchedShuffled: false })
}
