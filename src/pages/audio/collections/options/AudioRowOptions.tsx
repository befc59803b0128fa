/*
 * Shows the options menu of one unit and, when the user chooses to save it, replaces the menu with
 * the playlist dialog. Which options appear is decided by the functions of `rowOptions`, which all
 * receive the same `row`; this component only connects them to handlers. `hasAudioRowOptions`
 * tests the same conditions in advance, so an option added here has to be added there too.
 */
import { useDeviceStore } from '../../../../base/app/stores/deviceStore'
import { CellularDownloadModal } from '../../../../elements/downloads/CellularDownloadModal'
import { useSingleDownloadButton } from '../../../../elements/downloads/useSingleDownloadButton'
import { SaveToPlaylistModal } from '../../../../elements/playlists/dialogs'
import { showToast } from '../../../../kit/components/toasts/showToast'
import { ItemActionsSheet } from '../../../../kit/modals/itemActions/ItemActionsSheet'
import { buildItemActions } from '../../../../kit/modals/itemActions/itemActions'
import { useItemActionsHost, useItemActionsModalStyling } from '../../../../kit/modals/itemActions/useItemActionsHost'
import { useFavoriteWatchlist } from '../../../../services/profiles/lists/useFavoriteWatchlist'
import {
  type AudioRowData,
  buildAudioRowSavePayload,
  buildAudioRowSheetHeader,
  buildTrackMediaAsset,
  canAddAudioRowToPlaylist,
  canDownloadRow,
  canUseFavorites,
  getInfoAction,
  trailerOfRow,
} from './rowOptions'

type Props = AudioRowData & {
  /** A name by which `getContentAdapter` finds the collection's content type. */
  type: string
  /** Undefined if the unit can't be played. */
  onPlay: (() => void) | undefined
  /**
   * Receives the address that `trailerOfRow` found.
   */
  onTrailer: (address: string) => void
  onClose: () => void
}

/** The options menu of one unit. */
export function AudioRowOptions({ type, onPlay, onTrailer, onClose, ...row }: Props) {
  const { item, collection } = row
  // 'save' is the only follow-up step. The hook state lives above the early return below, since
  // hooks have to run in the same order on each render.
  const { step, openFollowUp, onPressClose } = useItemActionsHost<'save'>(onClose)
  const styling = useItemActionsModalStyling()
  const { isFavorite, toggleFavorite } = useFavoriteWatchlist(collection)
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const download = useSingleDownloadButton({
    mediaAsset: buildTrackMediaAsset(item, collection),
    mediaCollection: collection,
    // The menu closes only once the download has started, because the dialog about cellular data
    // is rendered by this component as well.
    onStarted() {
      showToast('download_started', 'success')
      onClose()
    },
    onRemoved: onClose,
  })

  if (step === 'save') {
    // Closing the dialog ends the whole menu instead of returning to the sheet.
    return <SaveToPlaylistModal payload={buildAudioRowSavePayload(item, collection)} onPressClose={onClose} />
  }
  const offersDownload = canDownloadRow(row, connected)
  // Undefined if there is no page to open; the action is then left out, as with each option that
  // isn't possible.
  const openInfo = getInfoAction(row)
  const trailer = trailerOfRow(row)
  const actions = buildItemActions({
    testIDPrefix: 'audio_row_actions',
    play: onPlay && { onPress: onPlay },
    addToPlaylist: canAddAudioRowToPlaylist(row) ? { onPress: () => openFollowUp('save') } : undefined,
    download: offersDownload
      ? { icon: download.icon, labelKey: download.labelKey, onPress: download.handlePress }
      : undefined,
    favorite: canUseFavorites() ? { isFavorite, onToggle: toggleFavorite } : undefined,
    info: openInfo && { onPress: openInfo },
    trailer: trailer ? { onPress: () => onTrailer(trailer) } : undefined,
  })
  return (
    <>
      <ItemActionsSheet
        header={buildAudioRowSheetHeader(row, type)}
        actions={actions}
        styling={styling}
        onPressClose={onPressClose}
      />
      <CellularDownloadModal
        visible={download.showCellularModal}
        onClose={() => download.setShowCellularModal(false)}
      />
    </>
  )
}
