import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import { offlineRowsToHydratedEntries, resolveOfflinePlaylistRows } from '../downloads/offlinePlaylists'
import { type HydratedPlaylistEntry, hydratePlaylistEntries, type PlaylistUnit } from './hydration'
import { kindForContentType, type PlaylistEntry, type PlaylistKind } from './model'
import { ensurePlaylistParents } from './parentsCache'
import { setPlayingPlaylist } from './playingPlaylist'
import { resolvePlaylist } from './playlists'
import { playTitles, type StartOptions } from './playTitles'
import { applyUnitToNavState } from './unitNavState'

export const startAudioPlaylist = (playlistId: string, options?: StartOptions) =>
  start('audio', playlistId, options, () => Navigation.push(ScreenNames.Playlist_Audio_Player))

export const startVideoPlaylist = (playlistId: string, options?: StartOptions) =>
  start('video', playlistId, options, queue => {
    applyUnitToNavState(queue.current()!.item)
    Navigation.push(ScreenNames.Playlist_Player)
  })

async function start(
  kind: PlaylistKind,
  playlistId: string,
  options: StartOptions = {},
  open: (queue: PlaybackQueue<PlaylistUnit>) => void,
): Promise<void> {
  const requested = resolvePlaylist(playlistId)
  if (!requested || !profileStore.getState().profileStripped?.id) return
  const isOnline = deviceStore.getState().isConnectedToNetwork
  await playTitles(isOnline ? requested.items.map(unitsOf) : [downloadedUnits(kind, playlistId)], options, queue => {
    // The playlist is looked up again, because it may have been deleted meanwhile.
    const playlist = resolvePlaylist(playlistId)
    if (!playlist) return
    setPlayingPlaylist({ playlistId, playlist, queue, launchedShuffled: options.shuffle === true })
    open(queue)
  })
}

const flatOf = (entries: HydratedPlaylistEntry[]) => entries.flatMap(({ flat }) => flat)

async function unitsOf(item: PlaylistEntry): Promise<PlaylistUnit[]> {
  await ensurePlaylistParents([item], { needStreams: true, allowsStale: true })
  return flatOf(hydratePlaylistEntries({ items: [item] }))
}

async function downloadedUnits(kind: PlaylistKind, playlistId: string): Promise<PlaylistUnit[]> {
  const rows = await resolveOfflinePlaylistRows(playlistId)
  return flatOf(offlineRowsToHydratedEntries(rows.filter(({ type }) => kindForContentType(type) === kind)))
}
