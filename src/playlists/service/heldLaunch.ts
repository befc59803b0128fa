// What the route of a playlist's player plays. The audio service may still hold an audio playlist when a video playlist has
// taken its place there.
import type { ContentNavigation } from '../../app/stores/contentNavigation'
import { contentStore } from '../../app/stores/contentStore'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import type { HydratedPlaylistEntry, PlaylistUnit } from './hydration'
import type { ResolvedPlaylist } from './playlists'

/** Of the albums of an artist, which play like a playlist and are none of the viewer's. */
export const ARTIST_PLAYLIST_ID = 'ephemeral:artist'

export type Launch = {
  playlistId: string
  playlist: ResolvedPlaylist | null
  entries: HydratedPlaylistEntry[]
  queue: PlaybackQueue<PlaylistUnit>
  launchedShuffled: boolean
}

const launches = new WeakMap<object, Launch>()

export function holdLaunch(launch: Launch): void {
  launches.set(launch.queue, launch)
  contentStore.getState().setPlaylistNav(launch as unknown as Partial<ContentNavigation['playlistNav']>)
}

/** Of which playlist the queue was made. */
export const playlistIdOf = (queue: object | undefined): string | undefined => queue && launches.get(queue)?.playlistId

/** Before the player of that queue opens again. */
export function restoreAudioPlaylist(queue: object | undefined): void {
  const launch = queue && launches.get(queue)
  if (launch) holdLaunch({ ...launch, launchedShuffled: false })
}
