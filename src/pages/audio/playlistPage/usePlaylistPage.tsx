// The logic that both layouts of a playlist's page share.
import { type ReactNode, useCallback, useMemo, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { formatDuration } from '../../../base/app/items/duration'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getTranslation } from '../../../base/app/texts/texts'
import { passGates } from '../../../elements/commerce/passGates'
import { usePressGates } from '../../../elements/commerce/usePressGates'
import { resolveScreenDesign, useScreenDesign } from '../../../kit/styles/branding'
import type { PlaylistUnitRow } from '../../../services/playlists/hydration'
import type { StartOptions } from '../../../services/playlists/playTitles'
import { startAudioPlaylist, startVideoPlaylist } from '../../../services/playlists/startPlaylist'
import { isCollectionShuffleActive, useNowPlayingCollection } from '../collections/play/nowPlayingCollection'
import { PlaylistEntryOptions } from './PlaylistEntryOptions'
import { joinWithDots, pickStartRow, relativeTimeLabel } from './playlistRows'
import { usePlaylistDetails } from './usePlaylistDetails'

/**
 * Adds playback, dialogs and texts to the details. Every way to play here goes through `start`,
 * which picks the first unit, passes its gates and only then starts the audio or video player.
 */
export function usePlaylistPage(playlistId: string) {
  const details = usePlaylistDetails(playlistId)
  const { playlist, unitRows, totalDurationSec, removeUnit } = details
  // The row is also the open state of the options: `openOptions` sets it, and closing clears it.
  const [selectedRow, setSelectedRow] = useState<PlaylistUnitRow>()
  const { gates, dialog } = usePressGates()
  // False as well while the playlist is not resolved.
  const isAudio = playlist?.kind === 'audio'

  // Only the gates of the first unit are checked here: the player checks those of the following ones.
  const start = useCallback(
    (options: StartOptions = {}) => {
      // A requested unit wins if it is among the rows. Without an id, or with one that no longer
      // exists, `pickStartRow` chooses. The search covers all rows, so the type filter of the page
      // does not limit what can start.
      const first = unitRows.find(({ id }) => id === options.startUnitId) ?? pickStartRow(unitRows, options.shuffle)
      // The id of the chosen row replaces the requested one, so playback begins with the very unit
      // whose gates were passed. With shuffle, a second choice further on could land on another
      // unit.
      const startOptions = { ...options, startUnitId: first?.id }
      const play = () => void (isAudio ? startAudioPlaylist : startVideoPlaylist)(playlistId, startOptions)
      // `play` is handed over as a callback, so the gates decide when it runs. A playlist without
      // rows has no item to check and starts with an undefined unit.
      if (first) passGates({ sequence: 'collectionPage', gates, item: first.parent, type: first.type }, play)
      else play()
    },
    [playlistId, isAudio, unitRows, gates],
  )
  // Passes the id only, and `start` looks the row up again in the current rows.
  const playRow = useCallback(({ id }: PlaylistUnitRow) => start({ startUnitId: id }), [start])

  const isShuffled = isCollectionShuffleActive(useNowPlayingCollection(), 'Playlist', playlistId)
  const design = useScreenDesign(ScreenNames.Playlist_Details)
  // The design can differ between phones and other devices, so a design that exists but resolves
  // to nothing for this device counts as none.
  const hasDesign = useMemo(() => resolveScreenDesign(design, isPhone()) !== undefined, [design])
  const updated = relativeTimeLabel(playlist?.updatedAt ?? 0)
  // The dialog of the gates is independent of the selected row, because `start` can also be called
  // without opening the options.
  const dialogs: ReactNode = (
    <>
      {dialog}
      {selectedRow && (
        <PlaylistEntryOptions
          row={selectedRow}
          onPlay={playRow}
          onInfo={({ type, parent }) => getContentAdapter(type).navigateToDetails(parent)}
          onRemove={removeUnit}
          onClose={() => setSelectedRow(undefined)}
        />
      )}
    </>
  )
  // The details are spread first, so the layouts need this hook only. `canManage` compares
  // strictly with false: a missing playlist gives undefined, which does not count as manageable.
  return {
    ...details,
    start,
    playRow,
    openOptions: setSelectedRow,
    isShuffled,
    hasDesign,
    canManage: playlist?.isDefault === false,
    texts: {
      kind: playlist ? getTranslation(playlist.kind) : '',
      duration: formatDuration(totalDurationSec, 'hh:mm'),
      count: `${unitRows.length} ${getTranslation('items')}`,
      updated,
    },
    dialogs,
  }
}

/**
 * Takes the whole `texts` object but joins only the kind and the duration.
 */
export const playlistMetaLine = ({ kind, duration }: ReturnType<typeof usePlaylistPage>['texts']) =>
  joinWithDots(kind, duration)
