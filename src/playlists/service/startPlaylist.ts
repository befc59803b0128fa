// Every way to play a viewer's playlist: its units become one queue, which the player's route finds in `playlistNav`.
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { shuffleArray } from '../../content/adapters/audio/subItems'
import { pressAndWait } from '../../content/playback/miniPlayerPress'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import { buildPlaylistQueue } from '../../content/playback/queueBuilders'
import { offlineRowsToHydratedEntries, resolveOfflinePlaylistRows } from '../../downloads/service/offlinePlaylists'
import { dedupeFlatById, type HydratedPlaylistEntry, hydratePlaylistEntries, type PlaylistUnit } from './hydration'
import { ensurePlaylistParents } from './parentsCache'
import { type PlayingPlaylist, setPlayingPlaylist } from './playingPlaylist'
import { kindForContentType, type PlaylistKind } from './playlistModel'
import { type ResolvedPlaylist, resolvePlaylist } from './playlists'
import { applyUnitToNavState } from './unitNavState'

/** Without a unit or an entry to begin with, the first that can play begins. */
export type StartOptions = { startUnitId?: string; startEntryKey?: string; shuffle?: boolean }

export const startAudioPlaylist = (playlistId: string, options?: StartOptions) =>
  start('audio', playlistId, options, launch =>
    installAudioPlaylistQueue(
      launch.playlistId,
      launch.playlist,
      launch.entries,
      launch.queue,
      launch.launchedShuffled,
    ),
  )

export const startVideoPlaylist = (playlistId: string, options?: StartOptions) =>
  start('video', playlistId, options, launch => {
    // The queue arrives already jumped to its start, so its current entry is the unit to open. The
    // playlist goes into the navigation state first, then the unit, and only then does the route
    // open that reads them.
    const entry = launch.queue.current()
    if (!entry) return
    setPlayingPlaylist(launch)
    applyUnitToNavState(entry.item)
    Navigation.push(ScreenNames.Playlist_Player)
  })

const currentProfileId = () => profileStore.getState().profileStripped?.id

/**
 * Takes the place of the hydrated playlist when there is no connection. Rows of another kind are
 * dropped, so a video start gets no audio rows.
 */
const downloadedEntries = async (kind: PlaylistKind, playlistId: string) =>
  offlineRowsToHydratedEntries(
    (await resolveOfflinePlaylistRows(playlistId)).filter(({ type }) => kindForContentType(type) === kind),
  )

/** One that is overtaken or finds nothing to play ends silently. */
async function start(
  kind: PlaylistKind,
  playlistId: string,
  { startUnitId, startEntryKey, shuffle = false }: StartOptions = {},
  install: (launch: PlayingPlaylist) => void,
): Promise<void> {
  // Looked up before the wait only to learn which titles to ask for. The profile id is kept to
  // notice a switch during the wait. An unknown playlist or a missing profile ends the start
  // before anything is fetched.
  const asked = resolvePlaylist(playlistId)
  const profileId = currentProfileId()
  if (!asked || !profileId) return

  // Read once, so that the source of the entries and the lookup by entry key below agree even if
  // the connection changes during the wait.
  const isOnline = deviceStore.getState().isConnectedToNetwork
  const offline = await pressAndWait<HydratedPlaylistEntry[] | undefined>(
    isOnline
      ? ensurePlaylistParents(asked.items, { needStreams: true, mayBeOld: true }).then(() => undefined)
      : downloadedEntries(kind, playlistId),
  )
  if (offline === 'overtaken' || currentProfileId() !== profileId) return
  // It may have changed in the meantime.
  const playlist = resolvePlaylist(playlistId)
  if (!playlist) return

  // `undefined` stands for the online case. An empty list of downloads is not replaced: it leads
  // to an empty queue, and the start ends without opening a player.
  const entries = offline ?? hydratePlaylistEntries(playlist)
  const flat = entries.flatMap(entry => entry.flat)
  const first =
    flat.find(({ id }) => id === startUnitId) ?? (isOnline && flat.find(one => one.entryKey === startEntryKey))
  // Duplicates go only after the lookup: a pressed entry whose unit also stands in another entry
  // is still found, and its id leads to the one that stays.
  const units = dedupeFlatById(flat)
  const queue = buildPlaylistQueue(units, first ? first.id : undefined)
  // A requested unit counts even when it can't play. Without one the first playable unit is taken,
  // or the queue's current one if none can play.
  const startId = first ? first.id : (queue.firstPlayable() ?? queue.current())?.id
  if (!startId) return
  queue.jumpTo(startId)
  if (shuffle)
    queue.setOrder(
      shuffleIdsStartFirst(
        units.map(({ id }) => id),
        startId,
      ),
    )
  install({ playlistId, playlist, entries, queue, launchedShuffled: shuffle })
}

/**
 * Shuffles everything but the start: a, b, c with start b gives b, a, c or b, c, a. The start is
 * put in front even if `ids` lacks it.
 */
export const shuffleIdsStartFirst = (ids: readonly string[], startId: string): string[] => [
  startId,
  ...shuffleArray(ids.filter(id => id !== startId)),
]

export function installAudioPlaylistQueue(
  playlistId: string,
  playlist: ResolvedPlaylist | null,
  entries: HydratedPlaylistEntry[],
  queue: PlaybackQueue<PlaylistUnit>,
  launchedShuffled: boolean,
): void {
  // Has to come before the push, because the route that opens takes its queue from there.
  setPlayingPlaylist({ playlistId, playlist, entries, queue, launchedShuffled })
  Navigation.push(ScreenNames.Playlist_Audio_Player)
}
