// The viewer's playlists of one kind.
import { useCallback, useState } from 'react'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { ContainerProps } from '../../../kit/focus/containers'
import { useNetworkContext } from '../../../services/content/connection/network'
import { getOfflineDownloadedPlaylistIds } from '../../../services/downloads/cachedItems'
import { useRegistryRevision } from '../../../services/downloads/registry'
import { getPlaylists, type ResolvedPlaylist } from '../../../services/playlists/playlists'
import { PlaylistParametersModal } from '../../playlists/dialogs'
import { isCollage, PlaylistTile } from '../../playlists/grid/PlaylistTile'
import { usePlaylistParents } from '../../playlists/usePlaylistParents'
import { useFirstFocusToken } from '../useFirstFocusToken'
import { GridList, type GridTileProps } from './GridList'
import type { GridStyling } from './geometry'
import { assemblePlaylistGridData, maxStackLayers } from './playlistGridData'

const openPlaylist = (contentId: string) => Navigation.push(ScreenNames.Playlist_Details, { contentId })

type Props = Pick<ContainerProps, 'nextFocusUp'> & { styling: GridStyling; hasPreferredFocus?: boolean }

export function PlaylistsGrid({ styling: given, hasPreferredFocus = false, nextFocusUp }: Props) {
  // Playlists have their names below their tiles.
  const styling = useMemo(() => ({ ...given, texts: { ...given.texts, placement_text: 'Below' } }), [given])
  const kind = useContentStore(state => state.playlistNav.selectedKind)
  const stored = useProfileStore(state => state.profileStripped?.playlists)
  const allowedIds = useDownloadedPlaylistIds()
  const playlists = useMemo(
    () => assemblePlaylistGridData(getPlaylists(undefined, stored), kind, allowedIds),
    [stored, kind, allowedIds],
  )
  const epoch = usePlaylistParents(playlists)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the covers load with the titles in the playlists
  const headroom = useMemo(() => maxStackLayers(playlists, !isCollage(kind)), [playlists, kind, epoch])
  const [managedId, setManagedId] = useState<string>()
  const firstFocus = useFirstFocusToken(hasPreferredFocus)

  const renderTile = useCallback(
    (playlist: ResolvedPlaylist, { sizing, ...tileProps }: GridTileProps) => (
      <PlaylistTile
        {...tileProps}
        playlist={playlist}
        width={sizing.contentWidth}
        unitCountEpoch={epoch}
        stackHeadroomLayers={headroom}
        onPress={openPlaylist}
        onLongPress={(isPhone() || isTablet()) && !playlist.isDefault ? setManagedId : undefined}
      />
    ),
    [epoch, headroom],
  )
  return (
    <>
      <GridList
        key={kind}
        tileType="Widescreen"
        styling={styling}
        data={playlists}
        keyExtractor={({ id }) => id}
        renderTile={renderTile}
        firstFocus={firstFocus}
        nextFocusUp={nextFocusUp}
        testID="playlists_grid_view_container"
        listTestID="playlists_grid_content_view_container"
      />
      {managedId && (
        <PlaylistParametersModal
          kind={kind}
          targetPlaylistId={managedId}
          onPressClose={() => setManagedId(undefined)}
        />
      )}
    </>
  )
}

/** Offline, the ids of the playlists that can be opened. */
function useDownloadedPlaylistIds(): readonly string[] | undefined {
  const { connected } = useNetworkContext()
  const profileId = useProfileStore(state => state.selectedProfileId)
  const revision = useRegistryRevision()
  // biome-ignore lint/correctness/useExhaustiveDependencies: `revision` changes with the registry of downloads
  return useMemo(
    () => (connected || !profileId ? undefined : getOfflineDownloadedPlaylistIds(profileId)),
    [connected, profileId, revision],
  )
}
