import { formatDurationCompact } from '../../../base/app/items/duration'
import { s } from '../../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { CellularDownloadModal } from '../../../elements/downloads/CellularDownloadModal'
import { useSingleDownloadButton } from '../../../elements/downloads/useSingleDownloadButton'
import { SaveToPlaylistModal } from '../../../elements/playlists/dialogs'
import { resolvePlaylistImage } from '../../../elements/playlists/grid/artwork'
import { showToast } from '../../../kit/components/toasts/showToast'
import { ItemActionsSheet } from '../../../kit/modals/itemActions/ItemActionsSheet'
import { buildItemActions } from '../../../kit/modals/itemActions/itemActions'
import { useItemActionsHost, useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import {
  isDownloadAvailable,
  isLocalDownloadAction,
  PLAYLIST_ENTRY_DOWNLOAD_TYPE,
} from '../../../services/downloads/availability'
import type { PlaylistUnitRow } from '../../../services/playlists/hydration'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import { joinWithDots, rowRemoveScopeName, rowSaveTarget, typeName } from './playlistRows'

type Props = {
  row: PlaylistUnitRow
  onPlay: (row: PlaylistUnitRow) => void
  onInfo: (row: PlaylistUnitRow) => void
  onRemove: (row: PlaylistUnitRow) => void
  onClose: () => void
}

const IMAGE_WIDTH = 268

const labelWithName = (key: string, name: string | undefined) => (name ? `${getTranslation(key)}: ${name}` : undefined)

export function PlaylistEntryOptions({ row, onPlay, onInfo, onRemove, onClose }: Props) {
  const { type, unit, parent, imageSource } = row
  const { step, openFollowUp, onPressClose } = useItemActionsHost<'save'>(onClose)
  const styling = useItemActionsModalStyling()
  const allowsFavorites = useIsFeatureEnabled('favorites')
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const { isFavorite, toggleFavorite } = useFavoriteWatchlist(parent)
  const download = useSingleDownloadButton({
    mediaAsset: unit,
    mediaCollection: parent,
    contentType: PLAYLIST_ENTRY_DOWNLOAD_TYPE[type],
    onStarted() {
      showToast('download_started', 'success')
      onClose()
    },
    onRemoved: onClose,
  })
  const { payload, groupName } = rowSaveTarget(row)
  if (step === 'save') return <SaveToPlaylistModal payload={payload} onPressClose={onClose} />

  const offersDownload =
    type in PLAYLIST_ENTRY_DOWNLOAD_TYPE &&
    (isLocalDownloadAction(download.downloadStatus) ||
      isDownloadAvailable({ mediaAsset: unit, mediaCollection: parent, contentType: type, connected }))
  const actions = buildItemActions({
    testIDPrefix: 'item_actions',
    play: { onPress: () => onPlay(row) },
    addToPlaylist: { label: labelWithName('add_to_playlist', groupName), onPress: () => openFollowUp('save') },
    download: offersDownload
      ? { icon: download.icon, labelKey: download.labelKey, onPress: download.handlePress }
      : undefined,
    favorite: allowsFavorites ? { isFavorite, onToggle: toggleFavorite } : undefined,
    info: { onPress: () => onInfo(row) },
    remove: { label: labelWithName('remove_from_playlist', rowRemoveScopeName(row)), onPress: () => onRemove(row) },
  })
  const header = {
    title: row.title,
    subtitle: joinWithDots(typeName(type), row.metaScope, formatDurationCompact(row.durationSec)),
    imageUri: resolvePlaylistImage(imageSource, type, s(IMAGE_WIDTH), 0) || undefined,
    imageShape: row.imageShape,
  }
  return (
    <>
      <ItemActionsSheet header={header} actions={actions} styling={styling} onPressClose={onPressClose} />
      <CellularDownloadModal
        visible={download.showCellularModal}
        onClose={() => download.setShowCellularModal(false)}
      />
    </>
  )
}
